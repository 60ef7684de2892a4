// What the season's screens show, worked out from the engine's answers.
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

// One of a milestone's two rewards.
struct SeasonPassMilestoneItemModel {
  engine::MilestoneRewardStateType MilestoneRewardState{};
  ClientRewards Reward;
  std::optional<client::RewardPackType> RewardPackType;  // for several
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
  bool IsHighlighted = false;  // it has been reached
  SeasonPassMilestoneItemModel FreeSeasonPassMilestone;
  SeasonPassMilestoneItemModel PremiumSeasonPassMilestone;
  float FillPercentage = 0;  // of the way from it to the next; may pass 1
};

// Medals beyond the last milestone are worth gems, in whole steps, when the season ends.
struct SeasonPassVaultModel {
  static SeasonPassVaultModel Create(const VarnholdResourceProvider& resourceProvider,
                                     const engine::SeasonPassDTO& season, bool allowedToBuyPremiumSeasonPass);

  bool IsInVault = false;
  std::int32_t MedalsGroupSize = 0;
  std::int32_t GemsRewardCountForMedalsGroup = 0;
  std::int32_t GemsReward = 0;  // so far
  bool AllowedToBuyPremiumSeasonPass = false;
};

// What buying the pass would let the player claim at once.
struct SeasonPassPremiumDynamicRewardModel {
  static SeasonPassPremiumDynamicRewardModel Create(const VarnholdResourceProvider& resourceProvider,
                                                    const engine::SeasonPassDTO& season,
                                                    std::span<const engine::MilestoneDTO> milestones);

  ClientRewards Rewards;  // added up
  std::int32_t CurrentMilestones = 0;
};

// What the player had left unclaimed and the vault's gems, added up.
struct SeasonPassEndPopupModel {
  static SeasonPassEndPopupModel Create(const VarnholdResourceProvider& resourceProvider,
                                        const engine::SeasonPassEndedNotification& notification);

  ClientRewards Rewards;
};

}  // namespace client
