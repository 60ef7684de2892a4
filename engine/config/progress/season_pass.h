// A season is a track of milestones with a time limit. Completed stages give its currency. Each milestone has one
// reward for all players and one for those who have paid. Currency that is earned after the last milestone goes into a
// vault, which is paid out at the end.
#pragma once

#include <vector>

#include "engine/contracts/rewards.h"
#include "engine/foundations/identifiable.h"
#include "engine/model/lockers/content_locker.h"
#include "platform/core/date_time.h"
#include "platform/core/ordered_map.h"

namespace engine {

struct MilestoneMetadata final : IGameIntegrityTestable {
  std::int32_t CurrencyTargetToComplete = 0;  // counted from the previous milestone
  platform::Ref<const IPlayerReward> FreeTierReward;
  platform::Ref<const IPlayerReward> PaidTierReward;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<MilestoneMetadata>& type);
};

// Converts the season's currency in the vault into gems. Incomplete steps are not paid.
struct VaultStepCurrencyConverter final : IGameIntegrityTestable {
  std::int32_t StepSize = 0;
  std::int32_t HardCurrencyPerStep = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<VaultStepCurrencyConverter>& type);
};

class SeasonPassMetadata final : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  std::vector<MilestoneMetadata> Milestones;
  std::int32_t SeasonLengthInDays = 0;  // counted from the day on which the season starts for the player
  engine::VaultStepCurrencyConverter VaultStepCurrencyConverter;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SeasonPassMetadata>& type);
};

class SeasonPassConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  platform::TimeSpan MinTimeLeftToPurchase;
  // By the number of completed stages in the run.
  platform::OrderedMap<std::int32_t, std::int32_t> SeasonPassCurrencyRewardsAtStages;
  platform::Ref<const IContentLocker> LockCondition;
  std::int32_t AdditionalMaxEnergyForPremiumUsers = 0;
  std::int32_t VaultCurrencyMaxLimit = 0;    // in gems, for one season
  std::vector<platform::Guid> SeasonPasses;  // repeated one after the other

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SeasonPassConfig>& type);
};

}  // namespace engine
