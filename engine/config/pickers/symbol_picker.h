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
  // These pay at once, and at a price; the least come first. With luck, one is offered before a stage's last two spins
  // to whoever needs more of each than an average spin of that stage times LastHopePace. Before a last spin that can't
  // pay, it needs no luck.
  std::vector<platform::Guid> LastHopes;
  std::vector<float> LastHopeChances;  // of a run's first, its second and so on; it has no more than these
  float LastHopePace = 1;
  // These pay off later, and seldom better the very next spin. Whoever falls short of the toll is offered none.
  std::vector<platform::Guid> SlowSymbols;

  bool IsLastHope(const platform::Guid& symbol) const;
  bool IsSlow(const platform::Guid& symbol) const;
  // Both the one or both the other. A pick holds one of each at most: two of a kind would be one question less.
  bool AreOfOneKind(const platform::Guid& one, const platform::Guid& other) const;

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
  std::int32_t FromStage = 1;       // counted from 1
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
