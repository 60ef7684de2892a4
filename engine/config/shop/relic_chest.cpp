/*
 * Turns one opening of a chest into a list of relic rewards and checks the content behind it. The
 * player's shop level selects a reward config, which says how many relics to draw and from which
 * options; a random option then picks a relic from a pool and a number of copies. The pools are
 * the shared state: a relic that was given is taken out of both, so that later random draws cannot
 * pick it. Currency is checked here but not drawn.
 */
#include "engine/config/shop/relic_chest.h"

#include <fmt/format.h>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/contracts/relics.h"
#include "engine/foundations/debug.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/math_utils.h"
#include "engine/model/player/player.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Guid;
using platform::Object;
using platform::Ptr;

namespace {

RelicReward ReplicasOf(const Guid& relicId, std::int32_t amount) {
  return platform::Make<ExtendedRewardDTO<RelicInstanceRewardData>>(RewardType::Relic, amount,
                                                                    RelicInstanceRewardData{relicId});
}

RelicReward SelectRelic(const ChestOpening& opening, const RelicPool& initialPool, const RelicPool& relicPool,
                        const IRelicChestDataOptionEntry& option, bool isGenericRelic) {
  RelicReward reward;
  // A failed search in the initial pool is followed by a complete second attempt in the normal
  // pool, so the chance for a new relic is rolled again. A constant option succeeds at its first
  // attempt, whichever pool it gets.
  if (!initialPool.IsEmpty()) reward = option.TryGenerateOption(opening, initialPool, isGenericRelic);
  if (!reward) reward = option.TryGenerateOption(opening, relicPool, isGenericRelic);
  if (!reward) opening.Debug.Log("Unable to find item for chest", DebugMessageType::Exception);
  return reward;
}

}  // namespace

RelicReward RelicChestDataOptionEntry::TryGenerateOption(const ChestOpening& opening, const RelicPool& relicPool,
                                                         bool isGenericRelic) const {
  // With a chance of 0 the right side is not evaluated, so no random number is requested. Swapping
  // the two conditions could shift the later draws of the same seed.
  const bool isNewItem = ChanceForNewItem > 0 && opening.RandomProvider.Chance01(ChanceForNewItem);
  const Guid id = opening.RelicService.TryPickRelic(opening.Player, relicPool, Rarity, isNewItem,
                                                    opening.AvailableHeroTypes, isGenericRelic);
  if (id.IsEmpty()) return nullptr;
  // The `true` includes the upper bound: 2 and 4 give 2, 3 or 4 copies. The amount is drawn after
  // the relic, and not at all if no relic was found.
  return ReplicasOf(id, opening.RandomProvider.Range(MinReplicaAmount, MaxReplicaAmount, true));
}

RelicReward ConstantRelicChestDataOptionEntry::TryGenerateOption(const ChestOpening&, const RelicPool&, bool) const {
  return ReplicasOf(RelicId, Amount);
}

std::int32_t ChestRewardConfig::GetAmountToGenerate(IRandomProvider& randomProvider) const {
  // Without weights there is nothing to draw, so the chest gives its guaranteed relics and no
  // others.
  if (RelicAmountGenerator.empty()) return 0;
  return WeightedChanceGenerator<std::int32_t>(randomProvider, RelicAmountGenerator).GenerateWeightedResult();
}

// Ignores the weights of the options. Null means that the config has no option of that rarity.
Ptr<const RelicChestDataOptionEntry> ChestRewardConfig::FindOption(RarityType rarity) const {
  for (const auto& option : RandomRelicRewards) {
    if (option->Result->Rarity == rarity) return option->Result;
  }
  return nullptr;
}

const ChestRewardConfig& RelicChestMetadata::GetRewardConfig(std::int32_t level) const {
  return RewardConfigs[ClampArrayIndex(level, RewardConfigs.size())];
}

// The pools are taken by value, as the draws remove relics from them. Example: an amount of 5 with
// one guaranteed relic and two guaranteed rarities leaves 5 - 1 - 2 = 2 random draws.
std::vector<RelicReward> RelicChestMetadata::GenerateRewards(const ChestOpening& opening, RelicPool initialPool,
                                                             RelicPool relicPool) const {
  const ChestRewardConfig& config = GetRewardConfig(opening.Player.PremiumShopData.XpData.Level);
  std::int64_t left = config.GetAmountToGenerate(opening.RandomProvider);

  std::vector<RelicReward> rewards;
  const auto generate = [&](const IRelicChestDataOptionEntry& option) {
    // An option counts even if it finds no relic. Otherwise the last loop could run forever once
    // the pools are exhausted.
    --left;
    const RelicReward reward = SelectRelic(opening, initialPool, relicPool, option, IsGenericChest);
    if (!reward) return;
    // The same relic may be in both pools, so it must leave both. Guaranteed relics are removed
    // too, which keeps a later random draw from giving them again.
    initialPool.Remove(reward->ExtendedData.TypeId);
    relicPool.Remove(reward->ExtendedData.TypeId);
    rewards.push_back(reward);
  };

  // Guaranteed relics are given even if the amount is smaller. With an amount of 1 and two of
  // them, `left` becomes -1, and both following steps draw nothing.
  for (const auto& option : config.GuaranteedRelicRewards) generate(*option);
  for (const RarityType rarity : GuaranteedRarities) {
    // The option is used without a null test, which relies on AssertSetupValidity: it requires one
    // for these rarities in each config.
    if (left > 0) generate(*config.FindOption(rarity));
  }
  // The weights stay the same for all remaining draws, so one option can be chosen several times.
  WeightedChanceGenerator<platform::Ref<const RelicChestDataOptionEntry>> options(opening.RandomProvider,
                                                                                  config.RandomRelicRewards);
  while (left > 0) generate(*options.GenerateWeightedResult());
  return rewards;
}

// A minimum above 0 means that a found relic comes with at least one copy, and the order of the
// bounds keeps the range for the draw from being empty.
void RelicChestDataOptionEntry::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  assert.IsTrue(ChanceForNewItem > 0 && ChanceForNewItem <= 1, "0 < ChanceForNewItem <= 1", nullptr);
  assert.IsTrue(MaxReplicaAmount >= MinReplicaAmount, "MaxReplicaAmount >= MinReplicaAmount", nullptr);
  assert.IsTrue(MinReplicaAmount > 0, "MinReplicaAmount > 0", nullptr);
}

// TryGenerateOption hands out the id without looking it up, so an id without metadata has to be
// noticed here.
void ConstantRelicChestDataOptionEntry::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                            Ptr<const Object>) const {
  assert.IsNotNull(container.GetInstance<GameMetadataController>().GetRelicById(RelicId),
                   fmt::format("RelicId {} is not found", RelicId.ToString()), nullptr);
}

void RelicChestResourcesDataOptionEntry::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                             Ptr<const Object> source) const {
  assert.AssertIntegrity(RewardData, source, false);
  assert.IsTrue(SelectionChance > 0 && SelectionChance <= 1, "0 < Chance <= 1", nullptr);
}

void ChestRewardConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(ResourcesRewards, source, false);
  for (const auto& option : RandomRelicRewards) assert.AssertIntegrity(option->Result, source, false);
  assert.AssertIntegrity(GuaranteedRelicRewards, source, false);
}

void RelicChestMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                             Ptr<const Object> source) const {
  const std::int32_t upgrades =
      container.GetInstance<GameMetadataController>().GameConfig().PremiumShopConfig->GetAmountOfUpgrades();
  assert.AssertIntegrity(RewardConfigs, source, false);
  assert.IsTrue(XpForOpening >= 0, "XpForOpening should be greater or equal to 0", nullptr);
  // Levels start at 0, before the first upgrade: 4 upgrades make the levels 0 to 4 and need 5
  // configs. With fewer, GetRewardConfig would silently use the last entry for the highest levels.
  assert.IsTrue(std::ssize(RewardConfigs) == upgrades + 1,
                fmt::format("Amount of reward configs should be equal to amount of xp requirements + 1 ({})", upgrades),
                nullptr);
  for (std::size_t i = 0; i < RewardConfigs.size(); ++i) {
    for (const RarityType rarity : GuaranteedRarities) {
      assert.IsNotNull(
          RewardConfigs[i].FindOption(rarity),
          fmt::format("Config at index {} does not contain guaranteed rarity {}", i, platform::NameOf(rarity)),
          nullptr);
    }
  }
}

// The strings are the names used in content, so a field that is renamed in C++ has to keep its
// string.
void RelicChestDataOptionEntry::Describe(Description<RelicChestDataOptionEntry>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RelicChestDataOptionEntry", "Varnhold.Core.Data")
      .Member<&RelicChestDataOptionEntry::Rarity>("Rarity")
      .Member<&RelicChestDataOptionEntry::ChanceForNewItem>("ChanceForNewItem")
      .Member<&RelicChestDataOptionEntry::MinReplicaAmount>("MinReplicaAmount")
      .Member<&RelicChestDataOptionEntry::MaxReplicaAmount>("MaxReplicaAmount");
}

void ConstantRelicChestDataOptionEntry::Describe(Description<ConstantRelicChestDataOptionEntry>& type) {
  type.Named("Varnhold.Core.Data.Metadata.ConstantRelicChestDataOptionEntry", "Varnhold.Core.Data")
      .Member<&ConstantRelicChestDataOptionEntry::RelicId>("RelicId")
      .Member<&ConstantRelicChestDataOptionEntry::Amount>("Amount");
}

void RelicChestResourcesDataOptionEntry::Describe(Description<RelicChestResourcesDataOptionEntry>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RelicChestResourcesDataOptionEntry", "Varnhold.Core.Data")
      .Member<&RelicChestResourcesDataOptionEntry::SelectionChance>("SelectionChance")
      .Member<&RelicChestResourcesDataOptionEntry::RewardData>("RewardData");
}

void ChestRewardConfig::Describe(Description<ChestRewardConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.ChestRewardConfig", "Varnhold.Core.Data")
      .Member<&ChestRewardConfig::ResourcesRewards>("ResourcesRewards")
      .Member<&ChestRewardConfig::RandomRelicRewards>("RandomRelicRewards")
      .Member<&ChestRewardConfig::GuaranteedRelicRewards>("GuaranteedRelicRewards")
      .Member<&ChestRewardConfig::RelicAmountGenerator>("RelicAmountGenerator");
}

void RelicChestMetadata::Describe(Description<RelicChestMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RelicChestMetadata", "Varnhold.Core.Data")
      .Member<&RelicChestMetadata::Id>("Id")
      .Member<&RelicChestMetadata::XpForOpening>("XpForOpening")
      .Member<&RelicChestMetadata::GuaranteedRarities>("GuaranteedRarities")
      .Member<&RelicChestMetadata::RewardConfigs>("RewardConfigs")
      .Member<&RelicChestMetadata::IsGenericChest>("IsGenericChest");
}

}  // namespace engine
