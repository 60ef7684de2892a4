/*
 * Declares one function for registration and two that take a scope.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterTournamentScreens();
void InstallTournamentTab(platform::Scope& global);
void InstallTournamentEntry(platform::Scope& run);

}  // namespace client
