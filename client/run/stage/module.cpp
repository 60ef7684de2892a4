/*
 * Tells the program which types the stage's part of a run has, and fills each run's scope with its
 * objects. Component types are registered apart from any run, and InstallRun then looks up their
 * instances in that run's scene and adds services that aren't in the scene. Two handlers of spin
 * events join the others under a shared interface.
 */
#include "client/utils/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/resource_provider.h"
#include "client/run/playback/symbol_events.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/run/stage/board_growth.h"
#include "client/run/stage/last_spin.h"
#include "client/run/stage/run_music.h"
#include "client/run/stage/stage_completed_data.h"
#include "client/run/stage/stage_completed_handler.h"
#include "client/run/stage/stage_progress_bar.h"
#include "client/run/stage/stage_reminder.h"
#include "client/state/equipment/relic_slots.h"
#include "client/state/shop/shop_context.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/model/context/context_providers.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

using namespace platform;

// A const at namespace scope is visible in its own file only, unless it is declared extern.
extern const Module RunStageModule = {
    .RegisterTypes{[] {
      RegisterComponents<RunMusic, StageProgressBar, StageCompletedAnimationPlayer, LastSpin, BoardGrowth>();
      RegisterMarks<StageCompletedAwaitableStateMachineBehaviour>("Stage.");
      RegisterTypes<SpecialStageDisplayConfig>();
    }},
    .InstallRun{[](Scope& run) {
      const Scene& scene = run.Get<Scene>();
      // Goes in under its interface, so whoever needs the bar asks for IStageProgressBar and not
      // for the component.
      run.RegisterInstance<IStageProgressBar>(scene.Find<StageProgressBar>());
      run.RegisterInstance(scene.Find<StageCompletedAnimationPlayer>());
      run.RegisterInstance(scene.Find<BoardGrowth>());
      run.Register<SpecialStageContext>();
      run.Register<StageCompletedDataFactory>();
      run.Register<StageReminder>();
      run.Append<ISpinEventHandler, StageCostReachedClientEventHandler>();
      run.Append<ISpinEventHandler, StageCompletedEventHandler>();
    }},
};

}  // namespace client
