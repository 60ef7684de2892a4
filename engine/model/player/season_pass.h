/*
 * Holds a season pass as plain data, with no rule enforced between the fields, so code that
 * changes one must keep the others in step.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/foundations/past.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"

namespace engine {

// The two states are independent, so the free reward and the paid one of a milestone can differ.
struct MilestoneData {
  MilestoneRewardStateType FreeRewardState{};
  MilestoneRewardStateType PaidRewardState{};

  static void Describe(platform::Description<MilestoneData>& type);
};

// The player's progress in the current season.
struct SeasonPassData {
  platform::Guid Id;
  std::int32_t SeasonPassesCompletedAmount = 0;
  platform::DateTime StartDateUtc;
  bool DidPay = false;
  std::int32_t MilestonesCompletedAmount = 0;
  std::int32_t SeasonPassCurrencyAmount = 0;
  std::vector<MilestoneData> Milestones;

  static void Describe(platform::Description<SeasonPassData>& type);
};

}  // namespace engine
