// The settings of one picker of symbols or relics. The run stores them with the open picker, so that a reroll uses the
// same rules. They never change once the picker exists, so code that needs other rules must make a copy.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/foundations/assert_tool.h"
#include "engine/foundations/weighted_chance.h"
#include "engine/model/enumerations/entity_types.h"
#include "engine/model/enumerations/run_types.h"
#include "engine/model/run/picker_data.h"

namespace engine {

using WeightedRarities = std::vector<platform::Ref<const WeightedChance<RarityType>>>;

class EntityPickEventMetadata : public platform::Object, public IGameIntegrityTestable {
 public:
  // More than a screen can show, but few enough to be drawn quickly.
  static constexpr std::int32_t MaxPickAmount = 100;

  std::int32_t TotalPickAmount = 0;
  std::vector<platform::Guid> PredeterminedEntityIds;  // offered unchanged; the other options are drawn
  std::optional<RarityType> MinimumPickRarity;
  std::vector<RarityType> ForceRarities;  // for the first options; for the others the rarity is drawn
  bool IsSkippable = false;
  std::optional<PickerLuckData> LuckModifierSnapshot;  // added to the luck of the picker
  bool IsRerollable = false;
  bool AllowDuplicates = false;
  WeightedRarities RarityChanceGenerator;
  engine::SourceType SourceType = engine::SourceType::Unknown;

  virtual engine::EntityType EntityType() const = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<EntityPickEventMetadata>& type);
};

class SymbolPickEventMetadata final : public EntityPickEventMetadata {
 public:
  std::vector<platform::Guid> ForcedBoosterIds;
  std::int32_t ForceUpgraded = 0;  // the number of options, from the first one, that are upgraded
  float UpgradeSpawnChance = 0;    // for the other options
  std::vector<platform::Guid> EntityPool;
  std::vector<platform::Guid> FallbackEntityPool;

  engine::EntityType EntityType() const override { return engine::EntityType::Symbol; }

  static void Describe(platform::Description<SymbolPickEventMetadata>& type);
};

class RelicPickEventMetadata final : public EntityPickEventMetadata {
 public:
  bool IsHeroRelicPicker = false;  // if false, it offers relics that belong to no hero

  engine::EntityType EntityType() const override { return engine::EntityType::Relic; }

  static void Describe(platform::Description<RelicPickEventMetadata>& type);
};

}  // namespace engine
