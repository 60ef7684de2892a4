#include "client/utils/module.h"

#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/screens/modifiers/show_timer.h"
#include "client/screens/modifiers/stage_modifiers_popup.h"
#include "client/screens/modifiers/world_modifiers.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensModifiersModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<StageModifiersScenePopupController, ModifiersContentSceneController,
                                   WorldModifiersAnimatorState, ModifiersContentView, GameModifiersController>();
    }},
    .InstallRun{[](platform::Scope& run) { run.Register<ShowGameModifiersContext>(); }},
};

}  // namespace client
