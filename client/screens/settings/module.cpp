/*
 * Registers the components of the settings screens, and adds the speed reminder to a run's scope,
 * so that the reminder belongs to the run and not to the menu, which stays loaded.
 */
#include "client/utils/module.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/machine/spin_events.h"
#include "client/screens/settings/language_popup.h"
#include "client/screens/settings/menu_ui.h"
#include "client/screens/settings/speed_popup.h"
#include "client/screens/settings/speed_reminder.h"
#include "client/state/settings/game_settings.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

// A const at namespace scope is private to its source file by default. The word extern makes it
// visible to others.
extern const Module ScreensSettingsModule = {
    .RegisterTypes{[] {
      platform::RegisterComponents<MenuUI, SettingsButton>();
      platform::RegisterComponents<LanguagePopupController, LanguageRowView, AnimationSpeedPopupController>();
    }},
    .InstallRun{[](platform::Scope& run) { run.Register<AnimationSpeedReminderContext>(); }},
};

}  // namespace client
