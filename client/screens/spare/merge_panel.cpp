/*
 * Lets the player fill slots with relics that fit together, and previews the merged one. The state
 * is in _placed: a tap in the items window fills the first empty slot, a tap on a slot empties it,
 * and both end in Show(), which redraws the tiles, the preview, the button and the window's filter
 * from it. IsValidSelection is the one rule behind both the filter and the taps, so the two can't
 * disagree.
 */
#include "client/screens/spare/merge_panel.h"

#include <algorithm>

#include "client/infra/content/assets/equipment_asset.h"
#include "client/screens/equipment/equipment_tab.h"
#include "client/screens/equipment/items_window.h"
#include "client/ui/relics/relic_tile.h"
#include "engine/dto/equipment_dto.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using platform::Ref;

namespace {

bool CanBeMerged(const EquipmentInstance& a, const EquipmentInstance& b) {
  return a.Asset.Id() == b.Asset.Id() && a.RarityType() == b.RarityType();
}

// Changes a copy of the data, so the owned relic keeps its rarity. Adding 1 relies on the rarities
// being numbered in a row. A Legendary relic doesn't get here, because IsValidSelection keeps it
// out of the slots.
Ref<const EquipmentInstance> OneRarityHigher(const EquipmentInstance& relic) {
  engine::EquipmentMetaInstanceDTO merged = relic.MetaDto();
  merged.Rarity = static_cast<engine::RarityType>(static_cast<std::int32_t>(merged.Rarity) + 1);
  return platform::Make<EquipmentInstance>(relic.Asset, merged);
}

// A tile that is already active gets its new data without being activated again.
void ShowOrHide(EquipmentItemController& tile, const Ref<const EquipmentInstance>& relic) {
  (relic ? tile.SetData({OptionalEntityInstance(relic)}, /*andActivate=*/!tile.IsActive()) : tile.DeactivateIfActive())
      .Forget();
}

}  // namespace

void EquipmentMerge::OnEnable() {
  const platform::Node& scene = GetNode().GetInParent<EquipmentTabWindowController>()->GetNode();
  _equipmentItemsWindow = scene.GetAllInChildren<EquipmentItemsWindow>().front();
  _equipmentItemsWindow->OnEquipmentClicked.Add([this](Relic relic) { InsertNewModel(relic); }).AddTo(UntilDisabled());

  // Empties the slots each time the panel is enabled. The size must match the tiles before Show()
  // runs, since it uses one index for both lists.
  _placed.assign(_equipmentItemControllers.size(), nullptr);
  for (std::size_t slot = 0; slot < _placed.size(); ++slot) {
    // Captures the slot by value, because the click comes long after the loop variable is gone.
    const auto takeOut = [this, slot](const auto&) {
      _placed[slot] = nullptr;
      Show();
    };
    _equipmentItemControllers[slot]->OnClicked.Add(takeOut).AddTo(UntilDisabled());
  }
  Show();
}

void EquipmentMerge::OnDisable() {
  // The filter captures this panel, so it must not stay in the window after the panel is disabled.
  // The window itself may already be gone.
  if (_equipmentItemsWindow) _equipmentItemsWindow->SetFilterFunction({});
}

bool EquipmentMerge::IsValidSelection(const EquipmentInstance& relic) const {
  const auto isIt = [&](const Relic& placed) {
    return placed && placed->EquipmentMetaGuidId() == relic.EquipmentMetaGuidId();
  };
  // Compares the id of the owned relic and not its asset, so two copies of one relic can be
  // placed, but not the same copy twice.
  if (relic.RarityType() == engine::RarityType::Legendary || std::ranges::any_of(_placed, isIt)) return false;
  const Relic best = GetBestPreviouslyAddedItem();
  // The first relic sets the asset and rarity for the rest. Comparing with one placed relic is
  // enough, since the others already match it.
  return !best || CanBeMerged(relic, *best);
}

EquipmentMerge::Relic EquipmentMerge::GetBestPreviouslyAddedItem() const {
  Relic best;
  for (const Relic& placed : _placed) {
    if (placed && (!best || placed->EquipmentLevelIndex() >= best->EquipmentLevelIndex())) best = placed;
  }
  return best;
}

void EquipmentMerge::InsertNewModel(Relic relic) {
  const auto empty = std::ranges::find_if(_placed, std::logical_not());
  // A tap is ignored if the slots are full or the relic doesn't fit.
  if (empty == _placed.end() || !IsValidSelection(*relic)) return;
  *empty = std::move(relic);
  Show();
}

void EquipmentMerge::Show() {
  for (std::size_t slot = 0; slot < _placed.size(); ++slot) ShowOrHide(*_equipmentItemControllers[slot], _placed[slot]);
  const bool isAllOccupied = std::ranges::none_of(_placed, std::logical_not());
  ShowOrHide(*_result, isAllOccupied ? OneRarityHigher(*GetBestPreviouslyAddedItem()) : nullptr);
  _mergeButton->SetInteractable(isAllOccupied);
  // The filter returns true for relics that can't be placed. It is set again after each change,
  // because its answer depends on _placed.
  _equipmentItemsWindow->SetFilterFunction([this](const EquipmentInstance& relic) { return !IsValidSelection(relic); });
}

void EquipmentMerge::Describe(platform::Description<EquipmentMerge>& type) {
  type.Members<&EquipmentMerge::_equipmentItemControllers, &EquipmentMerge::_result, &EquipmentMerge::_mergeButton>();
}

}  // namespace client
