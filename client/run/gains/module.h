/*
 * Declares two free functions, one of which takes a run's scope.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterGains();
void InstallGains(platform::Scope& run);

}  // namespace client
