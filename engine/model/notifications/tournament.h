// Notifications about tournaments: that they are unlocked for a hero, and how one ended, according to the server.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/model/enumerations/run_types.h"
#include "engine/model/notifications/notification.h"
#include "platform/core/date_time.h"

namespace engine {

struct TournamentUnlockedNotification final : INotification {
  explicit TournamentUnlockedNotification(engine::HeroType heroType = {}) : HeroType(heroType) {}

  engine::HeroType HeroType;

  static void Describe(platform::Description<TournamentUnlockedNotification>& type);
};

// A tournament that the player joined has ended. Its result follows when the server has sent it.
struct TournamentEndedNotification final : INotification {
  static void Describe(platform::Description<TournamentEndedNotification>& type);
};

struct TournamentScoreSyncStatusMessage final : platform::Object, IEngineMessage {
  explicit TournamentScoreSyncStatusMessage(bool didSync) : DidSync(didSync) {}

  bool DidSync;  // if false, the score is sent again later
};

struct BracketLeaderboardRowDTO {
  std::int64_t Score = 0;
  platform::Guid PictureUri;
  engine::HeroType HeroType{};
  std::string Name;

  static void Describe(platform::Description<BracketLeaderboardRowDTO>& type);
};

struct BracketLeaderboardSectionDTO {
  std::vector<BracketLeaderboardRowDTO> Entries;  // starting with the first place

  static void Describe(platform::Description<BracketLeaderboardSectionDTO>& type);
};

struct TournamentSummaryDTO {
  platform::DateTime StartDate;
  std::int64_t Score = 0;
  std::int64_t Rank = 0;  // the index of the player's entry in the section
  BracketLeaderboardSectionDTO LeaderboardSectionDto;

  static void Describe(platform::Description<TournamentSummaryDTO>& type);
};

struct UnclaimedTournamentRewardsNotification final : IClaimableNotification, IEngineMessage {
  explicit UnclaimedTournamentRewardsNotification(platform::DateTime tournamentStartingDate = {},
                                                  TournamentSummaryDTO summaries = {})
      : TournamentStartingDate(tournamentStartingDate), Summaries(std::move(summaries)) {}

  platform::DateTime TournamentStartingDate;
  TournamentSummaryDTO Summaries;

  static void Describe(platform::Description<UnclaimedTournamentRewardsNotification>& type);
};

}  // namespace engine
