/*
 * Declares two entry points for booster screens, one taking a scope.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterBoosterScreens();
void InstallBoosterScreens(platform::Scope& run);

}  // namespace client
