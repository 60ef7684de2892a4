// What pickers of symbols offer before luck has its say: which rarities, and how often with a booster or upgraded.
#pragma once

#include <optional>

#include "engine/contracts/context.h"
#include "engine/model/primitives/escalating_price.h"
#include "engine/model/run/entity_pick.h"

namespace engine {

class EntityPickConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  // A hero's own symbols weigh this much more than others.
  float HeroSymbolsSpawnChanceMultiplier = 1;
  std::optional<EscalatingPrice> SymbolRerollPrice;  // in reroll tokens
  std::optional<EscalatingPrice> ItemRerollPrice;    // kept with the content; relic pickers have a price of their own
  // How many symbols that pay out between runs may be picked in one run.
  platform::Ref<const IValueProvider<std::int32_t>> MetaResourceEntitiesSpawnLimit;

  // Of pickers that bring none of their own. They add up to 1.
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
  float BoosterSpawnChance = 0.1f;  // of each boostable symbol on offer
  WeightedRarities BoosterRarityChances;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<PickerEntityBoosterConfig>& type);
};

// The chance of an upgraded symbol grows with the stage, and luck multiplies it.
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
