/*
 * Declares two set-up functions for the tournament state, one taking a scope.
 */
#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterTournamentState();
void InstallTournamentState(platform::Scope& global);

}  // namespace client
