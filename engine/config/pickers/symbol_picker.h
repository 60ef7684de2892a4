// What symbol pickers offer without luck: the chances of rarities, boosters and upgrades.
#pragma once

#include <optional>

#include "engine/contracts/context.h"
#include "engine/model/primitives/escalating_price.h"
#include "engine/model/run/entity_pick.h"

namespace engine {

class EntityPickConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  // A factor for the weight of the hero's own symbols.
  float HeroSymbolsSpawnChanceMultiplier = 1;
  std::optional<EscalatingPrice> SymbolRerollPrice;  // in reroll tokens
  std::optional<EscalatingPrice> ItemRerollPrice;    // stored with the content; relic pickers have their own price
  // How many symbols that pay currencies for use between runs may be picked in one run.
  platform::Ref<const IValueProvider<std::int32_t>> MetaResourceEntitiesSpawnLimit;

  // For pickers without chances of their own. The sum is 1.
  const WeightedRarities& BaseRarityChances() const { return _baseRarityChances; }
  void SetBaseRarityChances(WeightedRarities rarityChances);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<EntityPickConfig>& type);

 private:
  void NormalizeRarityWeights();

  WeightedRarities _baseRarityChances;
};

class PickerEntityBoosterConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  float BoosterSpawnChance = 0.1f;  // for each offered symbol that can take a booster
  WeightedRarities BoosterRarityChances;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<PickerEntityBoosterConfig>& type);
};

// The chance that an offered symbol is upgraded. It grows with the stage and is multiplied by luck.
class UpgradedSymbolInPickerConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  float MaxUpgradedSymbolChance = 0.075f;
  std::int32_t TargetStageForMaxUpgradedSymbolChance = 20;
  float UpgradedSymbolExponent = 2;
  float MaxLuckMultiplierEffect = 2;
  float TargetLuckForMaxMultiplierEffect = 5;

  float GetUpgradeChance(std::int32_t stageIndex, float luck) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<UpgradedSymbolInPickerConfig>& type);
};

}  // namespace engine
