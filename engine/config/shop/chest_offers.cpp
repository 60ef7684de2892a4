/*
 * Checks that the chests which are sold, given for free or shown to new players exist in the
 * game's metadata, and that stock and waiting times make sense. The configs hold chests as ids,
 * and each check resolves its id through the GameMetadataController from the container, so that
 * controller has to be available there when the checks run. The check for the very first chest
 * goes further and looks inside the chest for one particular relic.
 */
#include "engine/config/shop/chest_offers.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/config/game_metadata_controller.h"
#include "engine/config/shop/relic_chest.h"
#include "engine/foundations/game_container.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

namespace {

// The one place where the checks turn an id into a chest. They treat a null result as an unknown
// id.
Ptr<const RelicChestMetadata> FindChest(IGameContainer& container, const platform::Guid& id) {
  return container.GetInstance<GameMetadataController>().GetRelicChestById(id);
}

}  // namespace

void ChestShopWrapperConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                 Ptr<const Object> source) const {
  // Tests only that the chest exists; what is in it is not examined from here.
  assert.IsNotNull(FindChest(container, ChestId), "[ChestShopWrapperConfig]: ChestMetadata is null", nullptr);
  assert.AssertIntegrity(Price, source, false);
}

void FreeRelicChestConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                               Ptr<const Object>) const {
  // Both bounds are inclusive. With a maximum of 2, a start of 2 passes, while 3 and -1 fail.
  assert.IsTrue(
      StartingAmount >= 0 && StartingAmount <= MaxStockAmount,
      fmt::format(
          "[FreeRelicChestConfig]: Starting amount ({}) cannot be more than MaxStockAmount: ({}) or less than 0 ",
          StartingAmount, MaxStockAmount),
      nullptr);
  assert.IsNotNull(FindChest(container, ChestId),
                   fmt::format("[FreeRelicChestConfig]: Chest with id {} not found", ChestId.ToString()), nullptr);
  // Needed as well as the range above, because a start of 0 with a maximum of 0 passes that one.
  // Both fields default to 0, so an unconfigured stock is caught here.
  assert.IsTrue(MaxStockAmount > 0, "[FreeRelicChestConfig]: 0 < MaxStockAmount", nullptr);
  // Zero fails too, since the next chest would then be due at once.
  assert.IsTrue(CoolDown.Ticks() > 0, "[FreeRelicChestConfig]: CoolDown total seconds > 0", nullptr);
}

void FreeChestFtueConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer& container, Ptr<const Object>) const {
  // Existence is enough for this chest, unlike the one below, whose contents matter.
  assert.IsNotNull(FindChest(container, ChestId),
                   fmt::format("[FreeChestFtueConfig] Chest with id {} not found", ChestId.ToString()), nullptr);
}

void RelicChestFtueConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                               Ptr<const Object>) const {
  // Kept in a variable because the loop below also needs the chest's contents.
  const auto chest = FindChest(container, FtueChestId);
  assert.IsNotNull(chest, fmt::format("FtueId {} is not found in chest metadata", FtueChestId.ToString()), nullptr);
  // The relic must exist in its own right, apart from whether the chest contains it.
  assert.IsNotNull(container.GetInstance<GameMetadataController>().GetRelicById(FreeUpgradeItemId),
                   fmt::format("FreeUpgradeItemId {} not found", FreeUpgradeItemId.ToString()), nullptr);
  // Compares the relic's id, so an option matches whatever else it specifies.
  const auto isFreeUpgrade = [&](const auto& option) { return option->RelicId == FreeUpgradeItemId; };
  // The relic must be guaranteed by each reward configuration and not just by one, or the chest
  // could open without it. With three configurations that have it at 0 and 2, the assertion for
  // index 1 fails. A configuration with no guaranteed relics fails as well, because any_of is
  // false for an empty list.
  for (std::size_t i = 0; i < chest->RewardConfigs.size(); ++i) {
    assert.IsTrue(std::ranges::any_of(chest->RewardConfigs[i].GuaranteedRelicRewards, isFreeUpgrade),
                  fmt::format("ChestRewardConfig at index {} on chest with id {} does not contain FreeUpgradeItemId {}",
                              i, FtueChestId.ToString(), FreeUpgradeItemId.ToString()),
                  nullptr);
  }
}

void ChestShopWrapperConfig::Describe(Description<ChestShopWrapperConfig>& type) {
  // The chest is described by its id alone; its contents stay in the metadata.
  type.Named("Varnhold.Core.Data.Metadata.ChestShopWrapperConfig", "Varnhold.Core.Data")
      .Member<&ChestShopWrapperConfig::Price>("Price")
      .Member<&ChestShopWrapperConfig::ChestId>("ChestId");
}

void FreeRelicChestConfig::Describe(Description<FreeRelicChestConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.FreeRelicChestConfig", "Varnhold.Core.Data")
      .Member<&FreeRelicChestConfig::StartingAmount>("StartingAmount")
      .Member<&FreeRelicChestConfig::ChestId>("ChestId")
      .Member<&FreeRelicChestConfig::MaxStockAmount>("MaxStockAmount")
      .Member<&FreeRelicChestConfig::CoolDown>("CoolDown");
}

void FreeChestFtueConfig::Describe(Description<FreeChestFtueConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.FreeChestFtueConfig", "Varnhold.Core.Data")
      .Member<&FreeChestFtueConfig::ChestId>("ChestId");
}

void RelicChestFtueConfig::Describe(Description<RelicChestFtueConfig>& type) {
  // Describes two ids of different kinds: the first is looked up among the chests, the second
  // among the relics.
  type.Named("Varnhold.Core.Data.Metadata.RelicChestFtueConfig", "Varnhold.Core.Data")
      .Member<&RelicChestFtueConfig::FtueChestId>("FtueChestId")
      .Member<&RelicChestFtueConfig::FreeUpgradeItemId>("FreeUpgradeItemId");
}

}  // namespace engine
