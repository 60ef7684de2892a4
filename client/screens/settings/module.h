/*
 * Declares two functions, of which only the second takes a run's scope.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterSettingsScreens();
void InstallSpeedReminder(platform::Scope& run);

}  // namespace client
