/*
 * Declares the function that installs the unlocks in a scope.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void InstallUnlocks(platform::Scope& global);

}  // namespace client
