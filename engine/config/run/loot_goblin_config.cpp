/*
 * Checks the settings for the loot goblin and binds them to their names in content. Parts that are
 * objects of their own go through a shared helper, which demands that they exist and then has them
 * checked in turn. Plain numbers and times are compared with their limits directly, and the bundle
 * is given only by its id, so it is looked up in content first.
 */
#include "engine/config/run/loot_goblin_config.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/shop/bundles.h"
#include "engine/foundations/game_container.h"
#include "platform/core/description.h"

namespace engine {

using platform::Object;
using platform::Ptr;

void LootGoblinConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                           Ptr<const Object> source) const {
  // Tests a part for null and then has its own rules checked. The context argument is used only
  // for the null test; the integrity check gets the source of the whole configuration in either
  // case.
  const auto require = [&](Ptr<const IGameIntegrityTestable> part, std::string_view message,
                           Ptr<const Object> context) {
    assert.IsNotNull(part, message, context);
    assert.AssertIntegrity(part, source, true);
  };
  // Needs the metadata controller to be available in the container, since the id alone doesn't
  // tell what kind of bundle it refers to.
  const auto bundle = container.GetInstance<GameMetadataController>().GetPremiumShopBundleById(ExtendStageBundleId);

  require(LootGoblinId, "[LootGoblinConfig] LootGoblinId is null", source);
  require(CapturingReward, "[LootGoblinConfig] CapturingReward is null", source);
  // It isn't enough that the id finds a bundle: one of another type fails here.
  assert.IsTrue(platform::Is<PremiumShopIAPBundleMetadata>(bundle),
                "[LootGoblinConfig] ExtendStageBundleId is not of type PremiumShopIAPBundleMetadata", nullptr);
  require(AmountOfSpinsToAdd, "", nullptr);
  // A TimeSpan without arguments is zero, and zero passes here and in the next rule. Only negative
  // times are refused.
  assert.IsTrue(MinimalTimeBetweenAppearances >= platform::TimeSpan(),
                "[LootGoblinConfig] MinimalTimeBetweenAppearances has to be >= 0", source);
  assert.IsTrue(MinimalTimeSincePlayerCreation >= platform::TimeSpan(),
                "[LootGoblinConfig] MinimalTimeSincePlayerCreation has to be >= 0", source);
  require(ContentLocker, "[LootGoblinConfig] ContentLocker is null", source);
  require(MinimalStageIndexToAppear, "[LootGoblinConfig] MinimalStageIndexToAppear is null", source);
  require(MinimalAmountOfSymbolsInInInventoryToAppear, "[LootGoblinConfig] MinimalAmountOfSymbolsToAppear is null",
          source);
  require(MinimalAmountOfSpinsInStageToAppear, "[LootGoblinConfig] MinimalAmountOfSpinsInStageToAppear is null",
          source);
  require(InitialCounterAmount, "", nullptr);
  // Both ends are allowed, so a chance of exactly 0 or exactly 1 passes.
  assert.IsTrue(ChanceToAppear >= 0 && ChanceToAppear <= 1, "[LootGoblinConfig] ChanceToAppear has to be >= 0 and <= 1",
                source);
}

void LootGoblinConfig::Describe(platform::Description<LootGoblinConfig>& type) {
  // Content finds the fields by these strings. The repeated "In" in the name for the amount of
  // symbols is part of that name, so correcting the C++ spelling must not change the string.
  type.Named("Varnhold.Core.Data.Metadata.LootGoblinConfig", "Varnhold.Core.Data")
      .Member<&LootGoblinConfig::LootGoblinId>("LootGoblinId")
      .Member<&LootGoblinConfig::CapturingReward>("CapturingReward")
      .Member<&LootGoblinConfig::ExtendStageBundleId>("ExtendStageBundleId")
      .Member<&LootGoblinConfig::AmountOfSpinsToAdd>("AmountOfSpinsToAdd")
      .Member<&LootGoblinConfig::ContentLocker>("ContentLocker")
      .Member<&LootGoblinConfig::MinimalTimeBetweenAppearances>("MinimalTimeBetweenAppearances")
      .Member<&LootGoblinConfig::MinimalTimeSincePlayerCreation>("MinimalTimeSincePlayerCreation")
      .Member<&LootGoblinConfig::MinimalStageIndexToAppear>("MinimalStageIndexToAppear")
      .Member<&LootGoblinConfig::MinimalAmountOfSymbolsInInInventoryToAppear>(
          "MinimalAmountOfSymbolsInInInventoryToAppear")
      .Member<&LootGoblinConfig::MinimalAmountOfSpinsInStageToAppear>("MinimalAmountOfSpinsInStageToAppear")
      .Member<&LootGoblinConfig::InitialCounterAmount>("InitialCounterAmount")
      .Member<&LootGoblinConfig::ChanceToAppear>("ChanceToAppear");
}

}  // namespace engine
