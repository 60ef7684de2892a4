// Answers to claims. Their rewards have already been given, and are only for showing them.
#pragma once

#include <cstdint>

#include "engine/contracts/rewards.h"
#include "engine/dto/responses/response.h"

namespace engine {

// Gives each kind of claim its own answer type, adding what was received to the result, player and
// notifications of the base. Check Result before showing anything: an answer made by Refusal has
// only that set, and its rewards keep their default values.
struct ClaimDailyRewardResponse final : BaseNonGameResponse {
  ConcreteRewards RewardData;
};

struct ClaimRetentionMilestoneResponse final : BaseNonGameResponse {
  ConcreteRewards Rewards;
};

struct ClaimQuestRewardTrackResponse final : BaseNonGameResponse {
  ConcreteRewards Rewards;
};

// Has no data of its own, so the client learns the outcome from Result and Player.
struct SetQuestStreakResponse final : BaseNonGameResponse {};

struct ClaimAchievementRewardResponse final : BaseNonGameResponse {
  ConcreteRewards Rewards;
};

struct ClaimSeasonPassMilestoneRewardResponse final : BaseNonGameResponse {
  ConcreteRewards Rewards;
};

struct ClaimStageMilestoneTrackResponse final : BaseNonGameResponse {
  ConcreteRewards Rewards;
  std::int32_t XpGained = 0;
};

struct ClaimLevelUpNotificationResponse final : BaseNonGameResponse {
  ConcreteRewards Rewards;
};

struct ClaimEndOfSeasonPassNotificationResponse final : BaseNonGameResponse {
  ConcreteRewards AutoClaimedRewards;
  std::int32_t GemAmountFromVault = 0;
};

struct AwardEnergyRewardResponse final : BaseNonGameResponse {
  // Stays 0 in a refusal, so 0 does not show that the request succeeded.
  std::int32_t AmountOfEnergyAwarded = 0;
};

}  // namespace engine
