// What the quests' window shows, worked out from the engine's list.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "client/integration/rewards/client_rewards.h"
#include "engine/dto/quests_dto.h"

namespace client {

struct QuestsClientConfig;

// Those under way, the nearest to their end first; then the finished; then the claimed, the soonest renewed first.
// Equals keep their order.
std::vector<platform::Ref<const engine::QuestDTO>> SortQuests(const engine::QuestsDTO& quests);
// From 0 to 1. A quest that asks for nothing is complete.
float ProgressOf(const engine::QuestDTO& quest);
// Whether it has come far enough to warn the player before it is exchanged.
bool ShouldShowToolTip(const engine::QuestDTO& quest, const QuestsClientConfig& config);

struct QuestRewardTrackObjectiveModel {
  platform::Ref<const engine::IConcreteRewardData> Reward;
  bool IsCompleted = false;  // reached, counting the quests that wait to be claimed
  bool IsClaimed = false;
  std::int32_t CompletedAmount = 0;  // of those that wait

  bool IsClaimable() const { return IsCompleted && !IsClaimed; }
};

struct QuestRewardTrackModel {
  std::vector<QuestRewardTrackObjectiveModel> Models;  // the nearest first
  float Completion = 0;                                // from 0 to 1, counted as IsCompleted is

  static QuestRewardTrackModel Create(const engine::QuestsDTO& quests);
  std::int64_t CountCompleted() const;
};

struct QuestStreakModel {
  std::int32_t StreakCount = 0;
  std::optional<platform::TimeSpan> TimeLeft;  // absent once it has lapsed, and before it has begun
  ClientRewards StreakRewards;                 // for each length, from 1 on
  std::int64_t ObjectivesLeft = 0;             // until it grows

  // The one in force, or without a streak the first to be won. Absent if content has none.
  std::optional<ClientRewardData> Bonus() const;
  bool IsAtMaximum() const { return StreakCount >= std::ssize(StreakRewards); }
};

}  // namespace client
