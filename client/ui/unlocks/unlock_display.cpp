/*
 * Finds the entities that are still locked, sorts them by progress and shows a row for each. Sync
 * builds the models one after another in a local map, and only then hands them to Refresh, so the
 * page doesn't change while it waits. Refresh matches models to the displayed rows by entity id. A
 * row keeps its model, because a tap on its icon needs it for the information popup.
 */
#include "client/ui/unlocks/unlock_display.h"

#include "client/contracts/screens/entity_info.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/information_model.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/slider.h"

namespace client {

using namespace platform;

void UnlockItemController::Describe(Description<UnlockItemController>& type) {
  type.Members<&UnlockItemController::_icon, &UnlockItemController::_frame, &UnlockItemController::_reason,
               &UnlockItemController::_completionFill, &UnlockItemController::_rarityParticles>()
      .Tagged(Operation::Of<&UnlockItemController::OnItemIconClicked>());
}

// Also called on a row that is already displayed, to bring it up to date. The model must have
// EntityLockedVisualData, since value() throws without it.
void UnlockItemController::SetData(EntityUIOptionModel lockedEntity) {
  _model = std::move(lockedEntity);
  const engine::RarityType rarity = _model.Asset().Rarity();
  _icon->SetPicture(_model.Asset().Sprite());
  _frame->SetPicture("rarity." + ColourOf(rarity));
  _reason->SetText(_needs->Descriptions.ParseDescription(_model.EntityLockedVisualData.value().LockedReason));
  _completionFill->SetValue(_model.EntityLockedVisualData->CompletionFill);
  // At most one of the nodes is active. The rarity's number must be its index plus one: 2 switches
  // on the node at index 1, and 0 switches on none.
  for (std::size_t index = 0; index < _rarityParticles.size(); ++index)
    _rarityParticles[index]->SetActive(index + 1 == static_cast<std::size_t>(rarity));
}

Task<> UnlockItemController::OnItemIconClicked() {
  return ShowEntityInfoPopup(_needs->Scenes, _needs->Information.Create(_model));
}

void UnlockDisplayController::Describe(Description<UnlockDisplayController>& type) {
  type.Members<&UnlockDisplayController::_container, &UnlockDisplayController::_row,
               &UnlockDisplayController::_nothingLocked>();
}

Task<> UnlockDisplayController::Sync() {
  // A multimap, because several entities may have the same progress. It runs from the highest to
  // the lowest, such as 0.9, 0.5, 0.5, 0.
  ByFill lockedEntities;
  for (const auto& asset : _needs->Resources.GetAllEntities()) {
    EntityUIOptionModel model =
        co_await _needs->TileModels.Create(OptionalEntityInstance(*asset), /*showAsUnlockedAlways=*/false);
    // A gift may bring a relic before its condition is met.
    if (!model.IsLocked() || _needs->Equipment.HasEquipment(asset->Id())) continue;
    const float fill = model.EntityLockedVisualData->CompletionFill;
    lockedEntities.emplace(fill > 0 ? fill : 0, std::move(model));  // NaN becomes 0, because it can't be sorted
  }
  // The page may have been destroyed while a model was being created, and then there are no rows
  // to change.
  if (!IsDestroyed()) Refresh(std::move(lockedEntities));
}

void UnlockDisplayController::Refresh(ByFill lockedEntities) {
  _nothingLocked->SetActive(lockedEntities.empty());

  // Begins with all the old rows. Those that are still needed are taken out in the loop, so what
  // remains belongs to entities that are no longer in the list, and is destroyed at the end.
  auto unused = std::exchange(_displayed, {});
  for (auto& [fill, model] : lockedEntities) {
    // Must be read before the model is moved into the row.
    const Guid id = model.Asset().Id();
    const Weak<UnlockItemController> row = unused.Contains(id) ? unused.At(id) : _row.Instantiate(*_container);
    unused.Remove(id);
    _displayed.Set(id, row);
    row->SetData(std::move(model));
  }
  for (const auto& [id, row] : unused) row->GetNode().Destroy();
}

}  // namespace client
