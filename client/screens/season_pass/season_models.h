// The data that the season's screens show, calculated from the engine's answers.
#pragma once

#include <optional>
#include <span>
#include <string>

#include "client/contracts/reward_pack_type.h"
#include "client/integration/rewards/client_rewards.h"
#include "engine/dto/season_pass_dto.h"

namespace engine {
struct SeasonPassEndedNotification;
}

namespace client {

enum class SeasonPassMilestoneType : std::int32_t { Free, Premium };

// One of the two rewards of a milestone.
struct SeasonPassMilestoneItemModel {
  engine::MilestoneRewardStateType MilestoneRewardState{};
  ClientRewards Reward;
  std::optional<client::RewardPackType> RewardPackType;  // set if there are several rewards
  bool IsFirstTimeSeen = false;
  bool IsPremiumPassBought = false;
};

struct SeasonPassMilestoneRowModel {
  static SeasonPassMilestoneRowModel Create(const VarnholdResourceProvider& resourceProvider,
                                            const engine::SeasonPassDTO& season, const engine::MilestoneDTO& milestone,
                                            std::int32_t milestoneIndex, std::int32_t lastMilestoneIndexSeen);

  const SeasonPassMilestoneItemModel& Item(SeasonPassMilestoneType tier) const {
    return tier == SeasonPassMilestoneType::Free ? FreeSeasonPassMilestone : PremiumSeasonPassMilestone;
  }
  bool HasClaimable() const;

  std::int32_t MilestoneIndex = 0;
  bool IsHighlighted = false;  // true if the milestone has been reached
  SeasonPassMilestoneItemModel FreeSeasonPassMilestone;
  SeasonPassMilestoneItemModel PremiumSeasonPassMilestone;
  float FillPercentage = 0;  // progress from this milestone to the next; may be above 1
};

// Medals after the last milestone become gems when the season ends. Only full steps count.
struct SeasonPassVaultModel {
  static SeasonPassVaultModel Create(const VarnholdResourceProvider& resourceProvider,
                                     const engine::SeasonPassDTO& season, bool allowedToBuyPremiumSeasonPass);

  bool IsInVault = false;
  std::int32_t MedalsGroupSize = 0;
  std::int32_t GemsRewardCountForMedalsGroup = 0;
  std::int32_t GemsReward = 0;  // up to now
  std::int32_t MostGems = 0;    // in the whole season
  bool AllowedToBuyPremiumSeasonPass = false;
};

// The rewards that the player could claim at once after buying the pass.
struct SeasonPassPremiumDynamicRewardModel {
  static SeasonPassPremiumDynamicRewardModel Create(const VarnholdResourceProvider& resourceProvider,
                                                    const engine::SeasonPassDTO& season,
                                                    std::span<const engine::MilestoneDTO> milestones);

  ClientRewards Rewards;  // equal rewards are added up
  std::int32_t CurrentMilestones = 0;
};

// The rewards that the player hadn't claimed, and the gems for further medals, added up.
struct SeasonPassEndPopupModel {
  static SeasonPassEndPopupModel Create(const VarnholdResourceProvider& resourceProvider,
                                        const engine::SeasonPassEndedNotification& notification);

  ClientRewards Rewards;
};

}  // namespace client
