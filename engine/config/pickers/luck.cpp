/*
 * Checks the luck settings that come from content and lists their fields under the names used
 * there. EntityLuckModifiersConfig is the root for symbol luck: its check passes on to the
 * settings of each rarity and to those for new entities, then tests its own steps and limits. The
 * settings for new players and for boosters stand alone. The checks change no values and only give
 * their rules to the assert tool.
 */
#include "engine/config/pickers/luck.h"

#include <fmt/format.h>

#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

// The two pity values are optional but not independent. A modifier of 0.5 without a maximum
// passes, while a maximum of 5 without a modifier fails at the last check, because it would have
// nothing to limit.
void RarityLuckConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  assert.IsTrue(MinStageNumber >= 0, "MinStageNumber >= 0", nullptr);
  for (const auto& [stageNumber, luck] : LuckModifierFromStageNumber) assert.IsTrue(stageNumber > 0, "", nullptr);
  assert.IsTrue(!PityCounterLuckModifier || *PityCounterLuckModifier > 0, "PityCounterLuckModifier > 0", nullptr);
  if (!PityCounterMaxLuckModifier) return;
  assert.IsTrue(*PityCounterMaxLuckModifier > 0, "PityCounterMaxLuckModifier > 0", nullptr);
  assert.IsNotNull(PityCounterLuckModifier, "", nullptr);
}

// The strings are the names in content, so they must stay as they are if a C++ member is renamed.
void RarityLuckConfig::Describe(Description<RarityLuckConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.RarityLuckConfig", "Varnhold.Core.Data")
      .Member<&RarityLuckConfig::MinStageNumber>("MinStageNumber")
      .Member<&RarityLuckConfig::LuckModifierFromStageNumber>("LuckModifierFromStageNumber")
      .Member<&RarityLuckConfig::PityCounterLuckModifier>("PityCounterLuckModifier")
      .Member<&RarityLuckConfig::PityCounterMaxLuckModifier>("PityCounterMaxLuckModifier");
}

// The weights must rise strictly from Regular to High: 1, 2, 3 passes, but 1, 1, 2 fails at
// Regular because 1 < 1 is false. The three limits are 0 by default, which is rejected below, so
// content has to set them.
void NewEntityLuckConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  for (const auto& [type, weight] : NewEntityWeights) {
    const std::string_view name = platform::NameOf(type);
    assert.IsTrue(
        weight >= 0,
        fmt::format("$[NewEntityLuckConfig][LuckModiferPerNewEntityLuckType] {0} luck value needs to be bigger then 0",
                    name),
        nullptr);
    // High has no next value to compare with, and the cast below would give 3, which is no
    // enumerator. Leaving the loop here relies on High being visited last, as later entries would
    // stay unchecked.
    if (type == NewEntityWeightType::High) break;
    // This works only while the enumerators are consecutive numbers.
    const auto next = static_cast<NewEntityWeightType>(static_cast<std::int32_t>(type) + 1);
    assert.IsTrue(weight < NewEntityWeights[next],
                  fmt::format("[NewEntityLuckConfig] luck bonus of {0} needs to be smaller then luck bonus of {1}\n"
                              "{0}: {2}\n{1}: {3}",
                              name, platform::NameOf(next), weight, NewEntityWeights[next]),
                  nullptr);
  }
  assert.IsTrue(MaxAmountOfAppearancesForHighLuckModifer > 0,
                "[NewEntityLuckConfig] MaxAmountOfAppearancesToReceiveHighLuckModifer >= 1", nullptr);
  assert.IsTrue(MaxAmountOfAppearancesForAnyLuckModifer > 0,
                "[NewEntityLuckConfig] MaxAmountOfAppearancesToReceiveAnyLuckModifer >= 1", nullptr);
  // The limits can't be equal: 3 and 10 pass, 3 and 3 fail.
  assert.IsTrue(
      MaxAmountOfAppearancesForHighLuckModifer < MaxAmountOfAppearancesForAnyLuckModifer,
      "[NewEntityLuckConfig] MaxAmountOfAppearancesToReceiveAnyLuckModifer > MaxAmountOfAppearancesForHighLuckModifer",
      nullptr);
  assert.IsTrue(MaxAmountOfPicksForAnyLuckModifer > 0, "[NewEntityLuckConfig] MaxAmountOfPicksToLuckAnyModifer >= 1",
                nullptr);
}

void NewEntityLuckConfig::Describe(Description<NewEntityLuckConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.NewEntityLuckConfig", "Varnhold.Core.Data")
      .Member<&NewEntityLuckConfig::NewEntityWeights>("NewEntityWeights")
      .Member<&NewEntityLuckConfig::MaxAmountOfAppearancesForHighLuckModifer>(
          "MaxAmountOfAppearancesForHighLuckModifer")
      .Member<&NewEntityLuckConfig::MaxAmountOfAppearancesForAnyLuckModifer>("MaxAmountOfAppearancesForAnyLuckModifer")
      .Member<&NewEntityLuckConfig::MaxAmountOfPicksForAnyLuckModifer>("MaxAmountOfPicksForAnyLuckModifer");
}

void EntityLuckModifiersConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                    Ptr<const Object> source) const {
  for (const auto& [rarity, config] : RarityLuckConfigs) assert.AssertIntegrity(config, source, false);
  assert.AssertIntegrity(NewEntityLuckConfig, source, false);
  assert.IsTrue(PerSkipLuckModifier >= 0, "PerSkipLuckModifier >= 0", nullptr);
  assert.IsTrue(PerAutoSkipLuckModifier >= 0, "PerAutoSkipLuckModifier >= 0", nullptr);
  assert.IsTrue(PerSpinLuckModifier >= 0, "PerSpinLuckModifier >= 0", nullptr);
  // A single step must fit under its own maximum. With the defaults, skips of 0.1 reach the
  // maximum of 5 after 50 skips, and automatic skips of 0.05 reach 2.5 after 50.
  assert.IsTrue(PerSkipLuckModifier <= MaxLuckModifierFromSkips, "MaxLuckModifierFromSkips >= PerSkipLuckModifier",
                nullptr);
  assert.IsTrue(PerAutoSkipLuckModifier <= MaxLuckModifierFromAutoSkips,
                "MaxLuckModifierFromAutoSkips >= PerAutoSkipLuckModifier", nullptr);
  // Both spin values are 0 by default, which passes, so luck from spins is optional.
  assert.IsTrue(PerSpinLuckModifier <= MaxLuckModifierFromSpins, "MaxPerSpinLuckModifier >= PerSpinLuckModifier",
                nullptr);
  assert.IsTrue(RarityModifierEffectDivider > 0, "RarityModifierEffectDidiver > 0", nullptr);
  // This limit is not compared with the separate maximums. By default, those for skips and
  // automatic skips add up to 7.5, well below 20.
  assert.IsTrue(MaxLuckModifier > 1, "MaxLuckModifier > 1", nullptr);
}

void EntityLuckModifiersConfig::Describe(Description<EntityLuckModifiersConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.EntityLuckModifiersConfig", "Varnhold.Core.Data")
      .Member<&EntityLuckModifiersConfig::RarityLuckConfigs>("RarityLuckConfigs")
      .Member<&EntityLuckModifiersConfig::PerSkipLuckModifier>("PerSkipLuckModifier")
      .Member<&EntityLuckModifiersConfig::PerAutoSkipLuckModifier>("PerAutoSkipLuckModifier")
      .Member<&EntityLuckModifiersConfig::PerSpinLuckModifier>("PerSpinLuckModifier")
      .Member<&EntityLuckModifiersConfig::MaxLuckModifierFromSpins>("MaxLuckModifierFromSpins")
      .Member<&EntityLuckModifiersConfig::MaxLuckModifierFromSkips>("MaxLuckModifierFromSkips")
      .Member<&EntityLuckModifiersConfig::MaxLuckModifierFromAutoSkips>("MaxLuckModifierFromAutoSkips")
      .Member<&EntityLuckModifiersConfig::RarityModifierEffectDivider>("RarityModifierEffectDivider")
      .Member<&EntityLuckModifiersConfig::MaxLuckModifier>("MaxLuckModifier")
      .Member<&EntityLuckModifiersConfig::NewEntityLuckConfig>("NewEntityLuckConfig");
}

// Luck that decreases over a number of spins needs a span to do so, hence no duration of 0.
void NewPlayerLuckConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  assert.IsTrue(LuckModifier > 0, "LuckModifier > 0", nullptr);
  assert.IsTrue(DurationInSpins > 0, "LuckDuration > 0", nullptr);
}

void NewPlayerLuckConfig::Describe(Description<NewPlayerLuckConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.NewPlayerLuckConfig", "Varnhold.Core.Data")
      .Member<&NewPlayerLuckConfig::LuckModifier>("LuckModifier")
      .Member<&NewPlayerLuckConfig::DurationInSpins>("DurationInSpins");
}

// Both values are 0 by default, so a config that leaves one out fails. For a rarity, the pity
// values may be missing.
void BoosterInPickerLuckConfig::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  assert.IsTrue(PityCounterLuckModifier > 0, "[BoosterLuckConfig] PityCounterLuckModifier > 0", nullptr);
  assert.IsTrue(PityCounterMaxLuckModifier > 0, "[BoosterLuckConfig] PityCounterMaxLuckModifier > 0", nullptr);
}

void BoosterInPickerLuckConfig::Describe(Description<BoosterInPickerLuckConfig>& type) {
  type.Named("Varnhold.Core.Data.Metadata.BoosterInPickerLuckConfig", "Varnhold.Core.Data")
      .Member<&BoosterInPickerLuckConfig::PityCounterLuckModifier>("PityCounterLuckModifier")
      .Member<&BoosterInPickerLuckConfig::PityCounterMaxLuckModifier>("PityCounterMaxLuckModifier");
}

}  // namespace engine
