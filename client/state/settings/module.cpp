#include "client/state/settings/module.h"

#include "client/state/settings/game_settings.h"
#include "platform/container/scope.h"
#include "platform/core/description.h"

namespace client {

void RegisterSettings() { platform::RegisterTypes<GameSpeedConfig>(); }

void InstallSettings(platform::Scope& global) { global.Register<GameSettingsController>(); }

}  // namespace client
