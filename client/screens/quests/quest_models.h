// The data that the quests' window shows, calculated from the engine's list.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "client/integration/rewards/client_rewards.h"
#include "engine/dto/quests_dto.h"

namespace client {

struct QuestsClientConfig;

// First unfinished quests, beginning with those that are nearest to their end. Then finished ones. Then claimed ones,
// beginning with those that are replaced soonest. Equal quests keep their order.
std::vector<platform::Ref<const engine::QuestDTO>> SortQuests(const engine::QuestsDTO& quests);
// From 0 to 1. Also 1 if the quest has no target.
float ProgressOf(const engine::QuestDTO& quest);
// Whether the quest has enough progress to warn the player before it is replaced.
bool ShouldShowToolTip(const engine::QuestDTO& quest, const QuestsClientConfig& config);

struct QuestRewardTrackObjectiveModel {
  platform::Ref<const engine::IConcreteRewardData> Reward;
  bool IsCompleted = false;  // also true if the finished but unclaimed quests are enough
  bool IsClaimed = false;
  std::int32_t CompletedAmount = 0;  // the number of finished but unclaimed quests

  bool IsClaimable() const { return IsCompleted && !IsClaimed; }
};

struct QuestRewardTrackModel {
  std::vector<QuestRewardTrackObjectiveModel> Models;  // ordered by distance, beginning with the nearest
  float Completion = 0;                                // from 0 to 1; includes finished but unclaimed quests

  static QuestRewardTrackModel Create(const engine::QuestsDTO& quests);
  std::int64_t CountCompleted() const;
};

struct QuestStreakModel {
  std::int32_t StreakCount = 0;
  std::optional<platform::TimeSpan> TimeLeft;  // absent if the streak has ended or hasn't begun
  ClientRewards StreakRewards;                 // for each length, beginning with 1
  std::int64_t ObjectivesLeft = 0;             // until the streak gets longer

  // The present bonus, or the first one if there is no streak. Absent if the content has none.
  std::optional<ClientRewardData> Bonus() const;
  bool IsAtMaximum() const { return StreakCount >= std::ssize(StreakRewards); }
};

}  // namespace client
