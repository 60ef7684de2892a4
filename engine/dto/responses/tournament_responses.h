// The daily tournament, as the client shows it. Rank index 0 is the first place. The status is only set if a call has
// failed.
#pragma once

#include "engine/config/online/tournament_config.h"
#include "engine/contracts/rewards.h"
#include "engine/dto/responses/response.h"
#include "engine/model/tournament/brackets.h"

namespace engine {

struct UserFacingBracketPreliminaryDetails {
  platform::Guid TournamentModifiersConfigId;  // the set of modifiers for this day
};

struct UserFacingBracketParticipantsDetails {
  std::int32_t Rank = 0;
  std::int64_t BestScore = 0;
  BracketLeaderboardSection Leaderboard;
  std::int32_t AmountOfPlayersInLeaderboard = 0;
};

struct UserFacingBracketData {
  UserFacingBracketPreliminaryDetails PreliminaryDetails;
  std::optional<UserFacingBracketParticipantsDetails> ParticipantsDetails;  // absent until the player has joined
};

// The reward that this player would get for a range of ranks, including both ends.
struct UserFacingTournamentRewardsEntry {
  std::int32_t FromRankIndex = 0;
  std::int32_t ToRankIndex = 0;
  ConcreteRewards Reward;
};

struct TournamentSummaryWithRewards {
  engine::TournamentSummary TournamentSummary;
  ConcreteRewards RewardData;  // as they were given; empty if there is no reward for the rank
};

struct GetTournamentsResponse final : BaseUserFacingWebResponse<GetTournamentsResponse> {
  platform::DateTime StartingTimeUtc;
  platform::DateTime EndingTimeUtc;
  UserFacingBracketData Bracket;
  TournamentGlobalMetadata GlobalMetadata;
  platform::OrderedMap<HeroType, TournamentHeroSpecificMetadata> HeroesMetadata;
  std::vector<UserFacingTournamentRewardsEntry> RewardsEntries;
};

struct SetActiveGameToTournamentResponse final : BaseUserFacingWebResponse<SetActiveGameToTournamentResponse>, RunView {
  platform::Guid RunId;  // different in every answer; the id of the run is in Game
};

struct ClaimTournamentRewardsResponse final : BaseUserFacingWebResponse<ClaimTournamentRewardsResponse> {
  std::vector<UserFacingTournamentRewardsEntry> RewardsEntries;
  TournamentSummaryWithRewards Summaries;
};

}  // namespace engine
