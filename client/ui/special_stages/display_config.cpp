/*
 * Maps rarities to display types and looks up how each type is shown. The config is loaded as an
 * asset and holds one entry for each described type. Callers either ask for one type, where a gap
 * is reported, or pass several and get the entry with the greatest weight.
 */
#include "client/ui/special_stages/display_config.h"

#include "client/ui/text/terms/term.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/scene/assets.h"
#include "platform/scene/component_type.h"

namespace client {

using namespace platform;

SpecialStageDisplayType GetSpecialStageChestDisplayType(engine::RarityType rarityType) {
  using enum SpecialStageDisplayType;
  // The rarity's number is the index, so the order here must match the numbering of RarityType. A
  // number outside 0 to 3 makes `at` throw.
  return std::array{CommonChest, RareChest, EpicChest, LegendaryChest}.at(static_cast<std::size_t>(rarityType));
}

std::optional<SpecialStageDisplayType> GetForcedPickerRarityDisplayType(engine::RarityType rarityType) {
  using enum SpecialStageDisplayType;
  // Indexed by rarity like the chests above. The empty first element keeps the positions aligned,
  // so 1 gives ForcedRarePick.
  constexpr std::array<std::optional<SpecialStageDisplayType>, 4> Picks{std::nullopt, ForcedRarePick, ForcedEpicPick,
                                                                        ForcedLegendaryPick};
  return Picks.at(static_cast<std::size_t>(rarityType));
}

// Terms is only the prefix: a group called `Shop` is looked up as `Shop/Name`.
std::string SpecialStageDisplayData::RewardLocalizedName() const { return Term{Terms + "/Name"}(); }
std::string SpecialStageDisplayData::RewardLocalizedDescription() const { return Term{Terms + "/Description"}(); }

void SpecialStageDisplayData::Describe(Description<SpecialStageDisplayData>& type) {
  type.Members<&SpecialStageDisplayData::Terms, &SpecialStageDisplayData::RewardIcon, &SpecialStageDisplayData::Weight,
               &SpecialStageDisplayData::CanAnimationBeSkipped>();
}

Ref<const SpecialStageDisplayConfig> SpecialStageDisplayConfig::Load() {
  return LoadAsset<SpecialStageDisplayConfig>("special_stages");
}

Ptr<const SpecialStageDisplayData> SpecialStageDisplayConfig::GetSpecialStageDisplayData(
    SpecialStageDisplayType type) const {
  const Ptr<const SpecialStageDisplayData> data = _specialStageDisplayTypeToData.Find(type);
  // A missing entry is logged but still returned as null, so callers have to check the result.
  if (!data) {
    CrashlyticsBridge::LogException("SpecialStageDisplayConfig.GetSpecialStageDisplayData: SpecialStageDisplayType " +
                                    platform::ToString(type) + " not found");
  }
  return data;
}

Ptr<const SpecialStageDisplayData> SpecialStageDisplayConfig::GetHighestWeightSpecialStageDisplayData(
    std::span<const SpecialStageDisplayType> types) const {
  Ptr<const SpecialStageDisplayData> highest;
  for (const SpecialStageDisplayType type : types) {
    const Ptr<const SpecialStageDisplayData> data = _specialStageDisplayTypeToData.Find(type);
    // Types without an entry are skipped silently, and the result is null if none has one. The
    // strict comparison keeps the earlier of two equals: weights 5, 9, 9 give the second entry.
    if (data && (!highest || data->Weight > highest->Weight)) highest = data;
  }
  return highest;
}

void SpecialStageDisplayConfig::Describe(Description<SpecialStageDisplayConfig>& type) {
  type.Members<&SpecialStageDisplayConfig::_specialStageDisplayTypeToData>();
}

}  // namespace client
