/*
 * Keeps rarity chances normalised, checks the ranges of the picker settings and works out how
 * likely an offered symbol is to be upgraded. Rarity weights reach the config either through the
 * setter, which rescales them at once, or through the described member, for which Describe names
 * the same rescaling method as the completion step. The upgrade formula divides by two of its
 * settings, so it relies on the ranges that the setup check demands.
 */
#include "engine/config/pickers/symbol_picker.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

void EntityPickConfig::SetBaseRarityChances(WeightedRarities rarityChances) {
  _baseRarityChances = std::move(rarityChances);
  NormalizeRarityWeights();
}

// Weights may be given on any scale: 2, 1 and 1 add up to 4 and become 0.5, 0.25 and 0.25. With an
// empty list both loops do nothing.
void EntityPickConfig::NormalizeRarityWeights() {
  // Null entries must go first, because both loops below dereference every option.
  std::erase(_baseRarityChances, nullptr);
  double total = 0;
  for (const auto& option : _baseRarityChances) total += option->Chance();
  for (auto& option : _baseRarityChances) {
    // A new object replaces each option instead of the old one being changed, so whoever else
    // holds the old option still sees its old chance.
    option = platform::Make<WeightedChance<RarityType>>(option->Chance() / static_cast<float>(total), option->Result);
  }
}

void EntityPickConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  assert.IsTrue(HeroSymbolsSpawnChanceMultiplier >= 1, "Hero symbols spawn chance multiplier >= 1", this);
  assert.IsNotNullOrEmpty(_baseRarityChances, "Base rarity chances null or empty", this);
  // An unset price is handed over as a null pointer, since an empty optional must not be
  // dereferenced.
  assert.AssertIntegrity(SymbolRerollPrice ? &*SymbolRerollPrice : nullptr, this, false);
  assert.AssertIntegrity(ItemRerollPrice ? &*ItemRerollPrice : nullptr, this, false);
  assert.AssertIntegrity(MetaResourceEntitiesSpawnLimit, this, false);
}

void EntityPickConfig::Describe(Description<EntityPickConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.EntityPickConfig", "Varnhold.Core.Data")
      .Member<&EntityPickConfig::_baseRarityChances>("BaseRarityChances")
      .Member<&EntityPickConfig::HeroSymbolsSpawnChanceMultiplier>("HeroSymbolsSpawnChanceMultiplier")
      .Member<&EntityPickConfig::SymbolRerollPrice>("SymbolRerollPrice")
      .Member<&EntityPickConfig::ItemRerollPrice>("ItemRerollPrice")
      .Member<&EntityPickConfig::MetaResourceEntitiesSpawnLimit>("MetaResourceEntitiesSpawnLimit")
      .CompletedBy<&EntityPickConfig::NormalizeRarityWeights>();
}

void PickerEntityBoosterConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  assert.IsTrue(BoosterSpawnChance >= 0, "BoosterSpawnChance >= 0", nullptr);
  assert.IsTrue(BoosterSpawnChance <= 1, "BoosterSpawnChance <= 1", nullptr);
  assert.IsNotNullOrEmpty(BoosterRarityChances, "BoosterRarityChances should not be null or empty", this);
}

void PickerEntityBoosterConfig::Describe(Description<PickerEntityBoosterConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.PickerEntityBoosterConfig", "Varnhold.Core.Data")
      .Member<&PickerEntityBoosterConfig::BoosterSpawnChance>("BoosterSpawnChance")
      .Member<&PickerEntityBoosterConfig::BoosterRarityChances>("BoosterRarityChances");
}

// With the default settings, stageIndex 9 and luck 2.5, progress is 10 / 20 = 0.5, the stage part
// is 0.075 * 0.5² = 0.01875, the luck factor is 1 + 1 * 2.5 / 5 = 1.5, and the result is 0.028125.
float UpgradedSymbolInPickerConfig::GetUpgradeChance(std::int32_t stageIndex, float luck) const {
  // The index starts at 0, so by default index 19 is the first with full progress. The casts
  // prevent an integer division.
  const float progress = static_cast<float>(stageIndex + 1) / static_cast<float>(TargetStageForMaxUpgradedSymbolChance);
  // Progress goes above 1 after the target stage; the minimum keeps the stage part at its maximum
  // from there on.
  const float ofStage =
      std::min(MaxUpgradedSymbolChance, MaxUpgradedSymbolChance * std::pow(progress, UpgradedSymbolExponent));
  // Luck above the target adds nothing more, and luck 0 leaves the factor at 1. The maximum chance
  // limits only the stage part: with full luck the defaults give 0.075 * 2 = 0.15.
  const float countedLuck = std::min(luck, TargetLuckForMaxMultiplierEffect);
  return ofStage * (1 + (MaxLuckMultiplierEffect - 1) * countedLuck / TargetLuckForMaxMultiplierEffect);
}

void UpgradedSymbolInPickerConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  const auto isWithin = [&assert](std::string_view name, double value, int min, int max) {
    assert.IsTrue(value >= min && value <= max,
                  fmt::format("[UpgradedSymbolInPickerConfig] {0} >= {1} && {0} <= {2}", name, min, max), nullptr);
  };
  isWithin("MaxUpgradedSymbolChance", MaxUpgradedSymbolChance, 0, 1);
  // The lower limit of 1, here and for the target luck, also keeps zero out of the divisors in
  // GetUpgradeChance.
  isWithin("TargetStageForMaxUpgradedSymbolChance", TargetStageForMaxUpgradedSymbolChance, 1, 50);
  isWithin("UpgradedSymbolExponent", UpgradedSymbolExponent, 1, 5);
  // From 1 upwards, positive luck can't lower the chance.
  isWithin("MaxLuckMultiplierEffect", MaxLuckMultiplierEffect, 1, 20);
  isWithin("TargetLuckForMaxMultiplierEffect", TargetLuckForMaxMultiplierEffect, 1, 20);
}

void UpgradedSymbolInPickerConfig::Describe(Description<UpgradedSymbolInPickerConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.UpgradedSymbolInPickerConfig", "Varnhold.Core.Data")
      .Member<&UpgradedSymbolInPickerConfig::MaxUpgradedSymbolChance>("MaxUpgradedSymbolChance")
      .Member<&UpgradedSymbolInPickerConfig::TargetStageForMaxUpgradedSymbolChance>(
          "TargetStageForMaxUpgradedSymbolChance")
      .Member<&UpgradedSymbolInPickerConfig::UpgradedSymbolExponent>("UpgradedSymbolExponent")
      .Member<&UpgradedSymbolInPickerConfig::MaxLuckMultiplierEffect>("MaxLuckMultiplierEffect")
      .Member<&UpgradedSymbolInPickerConfig::TargetLuckForMaxMultiplierEffect>("TargetLuckForMaxMultiplierEffect");
}

}  // namespace engine
