#pragma once

#include "engine/contracts/context.h"
#include "engine/contracts/rewards.h"
#include "engine/model/lockers/content_locker.h"
#include "platform/core/date_time.h"
#include "platform/core/guid.h"

namespace engine {

// The conditions for a loot goblin in a run, and the rewards for catching it or keeping it from escaping.
class LootGoblinConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  using Number = platform::Ref<const IValueProvider<std::int32_t>>;

  platform::Ref<const IValueProvider<platform::Guid>> LootGoblinId;  // the id of a symbol
  Number InitialCounterAmount;
  platform::Ref<const IPlayerReward> CapturingReward;

  // The offer for real money when the goblin is about to escape.
  platform::Guid ExtendStageBundleId;
  Number AmountOfSpinsToAdd;

  // All of these conditions must be met before the chance is drawn.
  platform::Ref<const IContentLocker> ContentLocker = UnlockedContentLocker::Instance();
  platform::TimeSpan MinimalTimeBetweenAppearances;
  platform::TimeSpan MinimalTimeSincePlayerCreation;
  Number MinimalStageIndexToAppear;
  Number MinimalAmountOfSymbolsInInInventoryToAppear;  // the misspelled name is the one in content
  Number MinimalAmountOfSpinsInStageToAppear;
  float ChanceToAppear = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<LootGoblinConfig>& type);
};

}  // namespace engine
