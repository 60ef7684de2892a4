/*
 * Describes the two cache records by names for the type and its members, and decides whether a
 * tournament score replaces the stored one. The names are plain text, so they stay as they are
 * when a member is renamed in C++.
 */
#include "engine/model/data_access/game_data_access.h"

#include "platform/core/description.h"

namespace engine {

void RemoteIdentityLocalCache::Describe(platform::Description<RemoteIdentityLocalCache>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.RemoteIdentityLocalCache", "Varnhold.Core.Data")
      .Member<&RemoteIdentityLocalCache::RemoteIdentity>("RemoteIdentity")
      .Member<&RemoteIdentityLocalCache::ExternalIdTypeUsed>("ExternalIdTypeUsed")
      .Member<&RemoteIdentityLocalCache::LastSaveNumberSynced>("LastSaveNumberSynced");
}

bool TournamentScoreDataLocalCache::TrySetMaxScore(platform::DateTime tournamentStartTime, std::int64_t score) {
  // Pairs compare the start time first and the score second. If 500 is stored for day 2, then 10
  // for day 3 replaces it, but 900 for day 1 and another 500 for day 2 do not.
  if (std::pair(tournamentStartTime, score) <= std::pair(TournamentStartTimeUtc, MaxScore)) return false;
  *this = {tournamentStartTime, score};
  return true;
}

void TournamentScoreDataLocalCache::Describe(platform::Description<TournamentScoreDataLocalCache>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.TournamentScoreDataLocalCache", "Varnhold.Core.Data")
      .Member<&TournamentScoreDataLocalCache::TournamentStartTimeUtc>("TournamentStartTimeUtc")
      .Member<&TournamentScoreDataLocalCache::MaxScore>("MaxScore");
}

}  // namespace engine
