// How one picker of symbols or relics was set up, whatever caused it. The run keeps this with the open picker, so that
// a reroll offers by the same rules. It is never changed once the picker exists; whoever wants other rules makes a
// copy.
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
  // Far more than a screen can show, and few enough to be drawn at once.
  static constexpr std::int32_t MaxPickAmount = 100;

  std::int32_t TotalPickAmount = 0;
  std::vector<platform::Guid> PredeterminedEntityIds;  // offered as they are; the others are drawn
  std::optional<RarityType> MinimumPickRarity;
  std::vector<RarityType> ForceRarities;  // of the first picks; the others draw theirs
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
  std::int32_t ForceUpgraded = 0;  // as many of the first picks are upgraded
  float UpgradeSpawnChance = 0;    // of the others
  std::vector<platform::Guid> EntityPool;
  std::vector<platform::Guid> FallbackEntityPool;

  engine::EntityType EntityType() const override { return engine::EntityType::Symbol; }

  static void Describe(platform::Description<SymbolPickEventMetadata>& type);
};

class RelicPickEventMetadata final : public EntityPickEventMetadata {
 public:
  bool IsHeroRelicPicker = false;  // else it offers relics that belong to no hero

  engine::EntityType EntityType() const override { return engine::EntityType::Relic; }

  static void Describe(platform::Description<RelicPickEventMetadata>& type);
};

}  // namespace engine
