// The group of players with which one hero competes, as this player sees it. Rank index 0 is the first place.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/model/enumerations/run_types.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"

namespace engine {

struct BracketLeaderboardRow {
  std::string Name;
  platform::Guid PictureUri;
  std::int64_t Score = 0;
  engine::HeroType HeroType{};

  // Only raises the score.
  bool TryUpdateScore(std::int64_t newScore) {
    if (newScore <= Score) return false;
    Score = newScore;
    return true;
  }

  static void Describe(platform::Description<BracketLeaderboardRow>& type);
};

// A section of a leaderboard with consecutive ranks.
struct BracketLeaderboardSection {
  std::int32_t MinimalRankIndexInSection = 0;  // the rank index of the first entry
  std::int32_t AmountInSection = 0;
  std::vector<BracketLeaderboardRow> Entries;

  static void Describe(platform::Description<BracketLeaderboardSection>& type);
};

// The data that is known before the player joins.
struct BracketPreliminaryDetails {
  std::int32_t ModiferSeed = 0;  // the misspelled name is the one in saves
  platform::Guid TournamentId;

  static void Describe(platform::Description<BracketPreliminaryDetails>& type);
};

struct BracketParticipantsDetails {
  BracketLeaderboardSection LeaderboardSection;
  std::int32_t AmountOfPlayersInLeaderboard = 0;

  static void Describe(platform::Description<BracketParticipantsDetails>& type);
};

struct BracketData {
  BracketPreliminaryDetails PreliminaryDetails;
  std::optional<BracketParticipantsDetails> ParticipantsDetails;  // absent until the player has joined

  static void Describe(platform::Description<BracketData>& type);
};

// The player's result in a finished tournament.
struct TournamentSummary {
  std::int32_t RankIndex = 0;
  std::int32_t AmountOfPlayersInBracket = 0;
  std::int64_t FinalScore = 0;
  engine::BracketLeaderboardSection BracketLeaderboardSection;
};

}  // namespace engine
