/*
 * Declares two functions for rewards; a forward declaration suffices for Scope.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterRewards();
void InstallRewards(platform::Scope& global);

}  // namespace client
