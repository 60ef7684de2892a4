/*
 * Makes `GameSpeedConfig` known as a type and registers the settings controller in the global
 * scope, through functions held in a module value.
 */
#include "client/utils/module.h"

#include "client/state/settings/game_settings.h"
#include "platform/container/scope.h"
#include "platform/core/description.h"

namespace client {

extern const Module StateSettingsModule = {
    .RegisterTypes{[] { platform::RegisterTypes<GameSpeedConfig>(); }},
    .InstallGlobal{[](platform::Scope& global) { global.Register<GameSettingsController>(); }},
};

}  // namespace client
