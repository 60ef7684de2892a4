// The current season, as part of answers.
#pragma once

#include <optional>
#include <vector>

#include "engine/contracts/rewards.h"
#include "engine/model/enumerations/reward_types.h"
#include "platform/core/date_time.h"
#include "platform/core/guid.h"

namespace engine {

class GameMetadataController;
class IDebug;
class IGameContext;
struct SeasonPassData;

struct MilestoneRewardDTO {
  MilestoneRewardStateType MilestoneRewardState{};
  ConcreteRewards Rewards;
};

struct MilestoneDTO {
  std::int32_t CurrencyTargetToComplete = 0;
  MilestoneRewardDTO FreeReward;
  MilestoneRewardDTO PaidReward;
};

struct SeasonPassDTO {
  platform::Guid Id;
  platform::DateTime EndDateInUtc;
  platform::DateTime LastAllowedTimeToPurchaseUtc;
  std::int32_t SeasonPassesCompletedAmount = 0;
  bool DidPay = false;
  std::int32_t CurrentMilestoneIndex = 0;  // never higher than the last one
  std::int32_t MaxMilestoneIndex = 0;
  std::int64_t CurrentSeasonPassCurrencyAmount = 0;
  std::vector<MilestoneDTO> Milestones;
  bool IsInVault = false;  // all milestones are completed

  // Returns nothing if the player has no season, or if the season is missing in content, which is logged. Throws if the
  // player has more milestones than the season.
  static std::optional<SeasonPassDTO> Create(const std::optional<SeasonPassData>& source,
                                             const GameMetadataController& metadataController, IDebug& debug,
                                             const IGameContext& context);
};

}  // namespace engine
