/*
 * Declares a registration step and an install step for a run's scope.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterGoblin();
void InstallGoblin(platform::Scope& run);

}  // namespace client
