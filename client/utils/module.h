// What a folder adds to the game. The folder's module.cpp defines its module, and client/startup/composition.cpp lists
// all modules.
#pragma once

namespace platform {
class Scope;
}

namespace client {

struct Module {
  // Components, and other types that files may use.
  void (*RegisterTypes)() = [] {};
  // Services that exist as long as the application.
  void (*InstallGlobal)(platform::Scope& global) = [](platform::Scope&) {};
  // Services that exist as long as a run is open.
  void (*InstallRun)(platform::Scope& run) = [](platform::Scope&) {};
};

// The modules that the showcase or tests use on their own.
extern const Module AnalyticsModule, InfraConditionsModule, InfraIdentityModule, IntegrationMirrorsModule,
    StateSettingsModule, StateTutorialModule, UiModule, UtilsModule;

}  // namespace client
