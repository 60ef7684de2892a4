// Where luck comes from and how far it goes. Luck makes pickers of symbols favour the higher rarities.
#pragma once

#include <optional>

#include "engine/foundations/assert_tool.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/core/described.h"
#include "platform/core/enumeration_map.h"
#include "platform/core/ordered_map.h"

namespace engine {

struct RarityLuckConfig final : IGameIntegrityTestable {
  // No symbol of the rarity is drawn before as many stages are completed.
  std::int32_t MinStageNumber = 0;
  // Each holds from the stage with its number until the next one listed.
  platform::OrderedMap<std::int32_t, float> LuckModifierFromStageNumber;
  // For each picker in a row without the rarity, up to the maximum; without a maximum, just once.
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

// Pickers favour what the player has rarely met. The names are spelled as content spells them.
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
  float PerSkipLuckModifier = 0.1f;       // for skips in a row
  float PerAutoSkipLuckModifier = 0.05f;  // for all of the run
  float PerSpinLuckModifier = 0;
  float MaxLuckModifierFromSpins = 0;
  float MaxLuckModifierFromSkips = 5;
  float MaxLuckModifierFromAutoSkips = 2.5f;
  // The larger it is, the less luck tells rarities apart.
  float RarityModifierEffectDivider = 3;
  float MaxLuckModifier = 20;  // of all luck together
  engine::NewEntityLuckConfig NewEntityLuckConfig;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<EntityLuckModifiersConfig>& type);
};

// Beginner's luck fades evenly over the player's first spins.
class NewPlayerLuckConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  float LuckModifier = 2;
  float DurationInSpins = 300;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<NewPlayerLuckConfig>& type);
};

// Every picker in a row without a booster adds to the chance of one.
class BoosterInPickerLuckConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  float PityCounterLuckModifier = 0;
  float PityCounterMaxLuckModifier = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BoosterInPickerLuckConfig>& type);
};

}  // namespace engine
