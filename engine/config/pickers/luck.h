// The sources of luck and their limits. Luck makes higher rarities more likely in symbol pickers.
#pragma once

#include <optional>

#include "engine/foundations/assert_tool.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/core/described.h"
#include "platform/core/enumeration_map.h"
#include "platform/core/ordered_map.h"

namespace engine {

struct RarityLuckConfig final : IGameIntegrityTestable {
  // Symbols of this rarity are only drawn after this many completed stages.
  std::int32_t MinStageNumber = 0;
  // Each value is used from the stage with its number until the next one in the list.
  platform::OrderedMap<std::int32_t, float> LuckModifierFromStageNumber;
  // Added for each picker in a row without this rarity, up to the maximum. If there is no maximum, it is added only
  // once.
  std::optional<float> PityCounterLuckModifier;
  std::optional<float> PityCounterMaxLuckModifier;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RarityLuckConfig>& type);
};

// How new an entity is to the player.
enum class NewEntityWeightType : std::int32_t { Regular, Mid, High };
constexpr auto ValuesOf(NewEntityWeightType) {
  using enum NewEntityWeightType;
  return platform::Enumeration<Regular, Mid, High>;
}

// Pickers prefer entities that the player has rarely seen. The misspelled names are the ones in content.
struct NewEntityLuckConfig final : IGameIntegrityTestable {
  platform::EnumerationMap<NewEntityWeightType, float> NewEntityWeights{1};
  std::int32_t MaxAmountOfAppearancesForHighLuckModifer = 0;
  std::int32_t MaxAmountOfAppearancesForAnyLuckModifer = 0;
  std::int32_t MaxAmountOfPicksForAnyLuckModifer = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<NewEntityLuckConfig>& type);
};

class EntityLuckModifiersConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  platform::OrderedMap<RarityType, RarityLuckConfig> RarityLuckConfigs;
  float PerSkipLuckModifier = 0.1f;       // for each skip in a row
  float PerAutoSkipLuckModifier = 0.05f;  // for each automatic skip in the run
  float PerSpinLuckModifier = 0;
  float MaxLuckModifierFromSpins = 0;
  float MaxLuckModifierFromSkips = 5;
  float MaxLuckModifierFromAutoSkips = 2.5f;
  // A higher number makes the effect of luck more equal for all rarities.
  float RarityModifierEffectDivider = 3;
  float MaxLuckModifier = 20;  // for the sum of all luck
  engine::NewEntityLuckConfig NewEntityLuckConfig;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<EntityLuckModifiersConfig>& type);
};

// Additional luck for new players. It decreases evenly during their first spins.
class NewPlayerLuckConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  float LuckModifier = 2;
  float DurationInSpins = 300;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<NewPlayerLuckConfig>& type);
};

// Each picker in a row without a booster raises the chance for the next one.
class BoosterInPickerLuckConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  float PityCounterLuckModifier = 0;
  float PityCounterMaxLuckModifier = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BoosterInPickerLuckConfig>& type);
};

}  // namespace engine
