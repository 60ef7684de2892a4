/*
 * Declares two functions for objectives, one of which takes a scope.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterObjectives();
void InstallObjectives(platform::Scope& global);

}  // namespace client
