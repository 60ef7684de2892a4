#pragma once

namespace platform {
class Scope;
}

namespace client {

void RegisterTournamentResults();
void InstallTournamentClaims(platform::Scope& global);
void InstallTournamentEnd(platform::Scope& run);

}  // namespace client
