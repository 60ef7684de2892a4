/*
 * Declares two setup functions for the tutorial's state, one taking a scope.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterTutorialState();
void InstallTutorialState(platform::Scope& global);

}  // namespace client
