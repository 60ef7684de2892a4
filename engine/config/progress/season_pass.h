// A season is a track of milestones with a time limit. Completed stages earn its currency, each milestone has a reward
// for all and one for those who paid, and what is earned after the last one fills a vault that opens at the end.
#pragma once

#include <vector>

#include "engine/contracts/rewards.h"
#include "engine/foundations/identifiable.h"
#include "engine/model/lockers/content_locker.h"
#include "platform/core/date_time.h"
#include "platform/core/ordered_map.h"

namespace engine {

struct MilestoneMetadata final : IGameIntegrityTestable {
  std::int32_t CurrencyTargetToComplete = 0;  // from the milestone before
  platform::Ref<const IPlayerReward> FreeTierReward;
  platform::Ref<const IPlayerReward> PaidTierReward;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<MilestoneMetadata>& type);
};

// The vault pays for whole steps of the season's currency.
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
  std::int32_t SeasonLengthInDays = 0;  // from the day on which it begins for the player
  engine::VaultStepCurrencyConverter VaultStepCurrencyConverter;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SeasonPassMetadata>& type);
};

class SeasonPassConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  platform::TimeSpan MinTimeLeftToPurchase;
  // By the number of stages that a run has completed.
  platform::OrderedMap<std::int32_t, std::int32_t> SeasonPassCurrencyRewardsAtStages;
  platform::Ref<const IContentLocker> LockCondition;
  std::int32_t AdditionalMaxEnergyForPremiumUsers = 0;
  std::int32_t VaultCurrencyMaxLimit = 0;    // in hard currency, for one season
  std::vector<platform::Guid> SeasonPasses;  // follow each other in a cycle

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SeasonPassConfig>& type);
};

}  // namespace engine
