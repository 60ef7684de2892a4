#pragma once

#include "engine/contracts/context.h"
#include "engine/contracts/rewards.h"
#include "engine/model/lockers/content_locker.h"
#include "platform/core/date_time.h"
#include "platform/core/guid.h"

namespace engine {

// When a loot goblin may join a run, and what catching it or keeping it from escaping is worth.
class LootGoblinConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  using Number = platform::Ref<const IValueProvider<std::int32_t>>;

  platform::Ref<const IValueProvider<platform::Guid>> LootGoblinId;  // of a symbol
  Number InitialCounterAmount;
  platform::Ref<const IPlayerReward> CapturingReward;

  // What is offered, for real money, when it is about to escape.
  platform::Guid ExtendStageBundleId;
  Number AmountOfSpinsToAdd;

  // All of these have to be met before the chance is drawn.
  platform::Ref<const IContentLocker> ContentLocker = UnlockedContentLocker::Instance();
  platform::TimeSpan MinimalTimeBetweenAppearances;
  platform::TimeSpan MinimalTimeSincePlayerCreation;
  Number MinimalStageIndexToAppear;
  Number MinimalAmountOfSymbolsInInInventoryToAppear;  // spelled as content spells it
  Number MinimalAmountOfSpinsInStageToAppear;
  float ChanceToAppear = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<LootGoblinConfig>& type);
};

}  // namespace engine
