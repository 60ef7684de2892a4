#include "client/utils/module.h"

#include "client/run/machine/run_end.h"
#include "client/run/machine/spin_button.h"
#include "client/run/machine/spin_events.h"
#include "client/run/machine/transition_context.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/audio/audio_link_manager.h"
#include "platform/scene/component_type.h"

namespace client {

// Classes that all parts of a run use.
extern const Module RunMachineModule = {
    .RegisterTypes{[] { platform::RegisterComponents<ScenesControllerTransitionAffect>(); }},
    .InstallRun{[](platform::Scope& run) {
      run.Register<RunEnd>();
      run.Register<ScenesControllerTransitionContext>();
      run.Register<SpinButtonController>();
      run.Register<AnimationSpeedRageContext>();
      run.Register<SpinEventsController>();
      run.Append<ISpinEventHandler, SpinEndedEventHandler>();
    }},
};

}  // namespace client
