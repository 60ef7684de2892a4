// The group of players that one hero competes in, as this player sees it. Rank index 0 is the first place.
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

  // A score only rises.
  bool TryUpdateScore(std::int64_t newScore) {
    if (newScore <= Score) return false;
    Score = newScore;
    return true;
  }

  static void Describe(platform::Description<BracketLeaderboardRow>& type);
};

// Neighbouring ranks of a leaderboard.
struct BracketLeaderboardSection {
  std::int32_t MinimalRankIndexInSection = 0;  // of the first entry
  std::int32_t AmountInSection = 0;
  std::vector<BracketLeaderboardRow> Entries;

  static void Describe(platform::Description<BracketLeaderboardSection>& type);
};

// What is known before the player joins.
struct BracketPreliminaryDetails {
  std::int32_t ModiferSeed = 0;  // spelled as saves spell it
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
  std::optional<BracketParticipantsDetails> ParticipantsDetails;  // once the player has joined

  static void Describe(platform::Description<BracketData>& type);
};

// How a tournament ended for the player.
struct TournamentSummary {
  std::int32_t RankIndex = 0;
  std::int32_t AmountOfPlayersInBracket = 0;
  std::int64_t FinalScore = 0;
  engine::BracketLeaderboardSection BracketLeaderboardSection;
};

}  // namespace engine
