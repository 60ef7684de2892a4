// Everything that can be special about a stage, and how it is shown: data/special_stages.yaml.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>

#include "engine/model/enumerations/entity_types.h"
#include "platform/core/described.h"
#include "platform/core/enumeration.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"

namespace client {

enum class SpecialStageDisplayType : std::int32_t {
  NewHighScore = 0,
  Tournament = 3,
  MidRunShop,
  EntitiesUnlock,
  SpecialItemRarePick = 20,
  SpecialItemEpicPick,
  SpecialItemLegendaryPick,
  BoardExpand4x3 = 30,
  BoardExpand4x4,
  BoardExpand5x4,
  CommonChest = 100,
  RareChest,
  EpicChest,
  LegendaryChest,
  HardStage = 200,
  ExtremeStage,
  RelicPicker = 300,
  QuestionMark = 400,
  StageEndSymbolUpgrade = 500,
  ForcedRarePick = 600,
  ForcedEpicPick = 610,
  ForcedLegendaryPick = 620,
  PickSymbolUpgrade = 700,
};
constexpr auto ValuesOf(SpecialStageDisplayType) {
  using enum SpecialStageDisplayType;
  return platform::Enumeration<NewHighScore, Tournament, MidRunShop, EntitiesUnlock, SpecialItemRarePick,
                               SpecialItemEpicPick, SpecialItemLegendaryPick, BoardExpand4x3, BoardExpand4x4,
                               BoardExpand5x4, CommonChest, RareChest, EpicChest, LegendaryChest, HardStage,
                               ExtremeStage, RelicPicker, QuestionMark, StageEndSymbolUpgrade, ForcedRarePick,
                               ForcedEpicPick, ForcedLegendaryPick, PickSymbolUpgrade>;
}

SpecialStageDisplayType GetSpecialStageChestDisplayType(engine::RarityType rarityType);
// Empty for Common, because such a pick isn't special.
std::optional<SpecialStageDisplayType> GetForcedPickerRarityDisplayType(engine::RarityType rarityType);

struct SpecialStageDisplayData {
  std::string RewardLocalizedName() const;
  std::string RewardLocalizedDescription() const;

  std::string Terms;  // the group of terms with its Name and Description
  std::string RewardIcon;
  std::int32_t Weight = 0;             // decides which type is shown if there is only one icon
  bool CanAnimationBeSkipped = false;  // in the window that shows it

  static void Describe(platform::Description<SpecialStageDisplayData>& type);
};

class SpecialStageDisplayConfig final : public platform::Object {
 public:
  static platform::Ref<const SpecialStageDisplayConfig> Load();

  // Reports a missing entry.
  platform::Ptr<const SpecialStageDisplayData> GetSpecialStageDisplayData(SpecialStageDisplayType type) const;
  // If several have the same weight, returns the first.
  platform::Ptr<const SpecialStageDisplayData> GetHighestWeightSpecialStageDisplayData(
      std::span<const SpecialStageDisplayType> types) const;

  static void Describe(platform::Description<SpecialStageDisplayConfig>& type);

 private:
  platform::OrderedMap<SpecialStageDisplayType, SpecialStageDisplayData> _specialStageDisplayTypeToData;
};

}  // namespace client
