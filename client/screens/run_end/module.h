/*
 * Declares the functions that register the run end and install it into a run's scope.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterRunEnd();
void InstallRunEnd(platform::Scope& run);

}  // namespace client
