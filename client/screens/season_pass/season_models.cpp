/*
 * Turns the engine's season data and the configs into plain models for the views. Each Create is a
 * calculation without stored state, so a model is a snapshot and has to be created again when the
 * season changes. The rows and the premium offer share one count of reached milestones, which
 * keeps the highlighted rows and the offered rewards in step. The vault's gems are calculated
 * apart from that, from the medals collected after the last milestone.
 */
#include "client/screens/season_pass/season_models.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/progress_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/season_medals.h"
#include "client/state/tournament/tournament_data.h"
#include "engine/config/progress/season_pass.h"
#include "engine/model/notifications/progress.h"

namespace client {
namespace {

using engine::MilestoneRewardStateType;
using engine::SeasonPassDTO;

// Adds the last milestone, because the season's index stops there.
std::int32_t CountReachedMilestones(const SeasonPassDTO& season) {
  // Index 3 outside the vault means that three milestones are reached: 0, 1 and 2. With ten
  // milestones the index stops at 9, and the vault's extra 1 makes it ten.
  return season.CurrentMilestoneIndex + (season.IsInVault ? 1 : 0);
}

float FillAfter(const SeasonPassDTO& season, const engine::MilestoneDTO& milestone, std::int32_t index) {
  const std::int32_t lastReached = CountReachedMilestones(season) - 1;
  if (index != lastReached || season.IsInVault) return index <= lastReached ? 1 : 0;
  // The first milestone of a season has no target, because it is a gift.
  const std::int32_t target = milestone.CurrencyTargetToComplete > 0
                                  ? milestone.CurrencyTargetToComplete
                                  : GetFullMedalsCountForMilestoneIndex(season, index + 1);
  // The divisor is at least 1, so a target of 0 can't cause a division by zero.
  return static_cast<float>(season.CurrentSeasonPassCurrencyAmount) / static_cast<float>(std::max(target, 1));
}

std::int32_t GetGemsFromVault(const SeasonPassDTO& season, const engine::VaultStepCurrencyConverter& vault,
                              std::int32_t limit) {
  // The step size comes from the config and is a divisor below, so zero or less has to end here.
  if (!season.IsInVault || vault.StepSize <= 0) return 0;
  // Integer division drops an unfinished step. With 57 medals, steps of 10 and 5 gems per step, 5
  // steps give 25 gems, or 20 if the limit is 20.
  const std::int64_t steps = season.CurrentSeasonPassCurrencyAmount / vault.StepSize;
  // The product is limited while it still has 64 bits, so a large amount ends at the limit instead
  // of wrapping round when it is narrowed.
  return static_cast<std::int32_t>(std::min<std::int64_t>(steps * vault.HardCurrencyPerStep, limit));
}

}  // namespace

SeasonPassMilestoneRowModel SeasonPassMilestoneRowModel::Create(const VarnholdResourceProvider& resourceProvider,
                                                                const SeasonPassDTO& season,
                                                                const engine::MilestoneDTO& milestone,
                                                                std::int32_t milestoneIndex,
                                                                std::int32_t lastMilestoneIndexSeen) {
  const auto itemOf = [&](const engine::MilestoneRewardDTO& reward, bool isPremium) {
    // Only a claimable reward can be new. If the last index seen is 4, a claimable reward at 5 is
    // new, one at 4 isn't, and a locked one at 5 isn't either.
    const bool isClaimable = reward.MilestoneRewardState == MilestoneRewardStateType::Claimable;
    return SeasonPassMilestoneItemModel{
        .MilestoneRewardState = reward.MilestoneRewardState,
        .Reward = ToClientRewards(reward.Rewards, resourceProvider),
        .RewardPackType =
            GetSeasonPassRewardPackType(milestoneIndex, isPremium, static_cast<std::int32_t>(reward.Rewards.size())),
        .IsFirstTimeSeen = isClaimable && lastMilestoneIndexSeen < milestoneIndex,
        .IsPremiumPassBought = season.DidPay};
  };
  return {.MilestoneIndex = milestoneIndex,
          .IsHighlighted = milestoneIndex < CountReachedMilestones(season),
          .FreeSeasonPassMilestone = itemOf(milestone.FreeReward, /*isPremium=*/false),
          .PremiumSeasonPassMilestone = itemOf(milestone.PaidReward, /*isPremium=*/true),
          .FillPercentage = FillAfter(season, milestone, milestoneIndex)};
}

bool SeasonPassMilestoneRowModel::HasClaimable() const {
  return FreeSeasonPassMilestone.MilestoneRewardState == MilestoneRewardStateType::Claimable ||
         PremiumSeasonPassMilestone.MilestoneRewardState == MilestoneRewardStateType::Claimable;
}

SeasonPassVaultModel SeasonPassVaultModel::Create(const VarnholdResourceProvider& resourceProvider,
                                                  const SeasonPassDTO& season, bool allowedToBuyPremiumSeasonPass) {
  // The step and its gems belong to this season, while the limit comes from the general season
  // pass config. Both are filled in even outside the vault, where GemsReward is 0.
  const auto& vault = resourceProvider.GetSeasonPass(season.Id)->Data().VaultStepCurrencyConverter;
  const std::int32_t limit = resourceProvider.GetSeasonPassConfig().Data().VaultCurrencyMaxLimit;
  return {.IsInVault = season.IsInVault,
          .MedalsGroupSize = vault.StepSize,
          .GemsRewardCountForMedalsGroup = vault.HardCurrencyPerStep,
          .GemsReward = GetGemsFromVault(season, vault, limit),
          .MostGems = limit,
          .AllowedToBuyPremiumSeasonPass = allowedToBuyPremiumSeasonPass};
}

SeasonPassPremiumDynamicRewardModel SeasonPassPremiumDynamicRewardModel::Create(
    const VarnholdResourceProvider& resourceProvider, const SeasonPassDTO& season,
    std::span<const engine::MilestoneDTO> milestones) {
  // Limited to the list's length, because first() must not be asked for more elements than the
  // span has, for instance when the list is empty.
  const std::size_t reached = std::min(static_cast<std::size_t>(CountReachedMilestones(season)), milestones.size());
  engine::ConcreteRewards locked;
  for (const engine::MilestoneDTO& milestone : milestones.first(reached)) {
    // A paid reward of a reached milestone that is still locked lacks only the pass. Locked
    // rewards further on are left out, because buying the pass wouldn't make them claimable yet.
    if (milestone.PaidReward.MilestoneRewardState == MilestoneRewardStateType::Locked)
      std::ranges::copy(milestone.PaidReward.Rewards, std::back_inserter(locked));
  }
  return {Aggregate(ToClientRewards(locked, resourceProvider)), season.CurrentMilestoneIndex + 1};
}

SeasonPassEndPopupModel SeasonPassEndPopupModel::Create(const VarnholdResourceProvider& resourceProvider,
                                                        const engine::SeasonPassEndedNotification& notification) {
  ClientRewards rewards = ToClientRewards(notification.AutoClaimedRewards, resourceProvider);
  // An entry of 0 gems would make the list non-empty and put the popup in its HasReward state.
  // Gems from the vault are then merged with claimed ones: 50 claimed and 25 from the vault become
  // one entry of 75.
  if (notification.GemAmountFromVault > 0)
    rewards.push_back({ClientRewardType::HardCurrency, notification.GemAmountFromVault});
  return {Aggregate(rewards)};
}

}  // namespace client
