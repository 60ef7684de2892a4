/*
 * Fills one card of the picker and, on it, the row of owned relics that go with the offered item.
 * Bind stores the offered result first, since the amount and the rarity are read from it later. It
 * then fills the information, the relics and the amount owned, and keeps that amount up to date.
 * When the card is chosen, NoteChosen passes its picture on to the tutorial and its position to
 * the fly handler.
 */
#include "client/screens/picker/option_button.h"

#include <algorithm>

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/screens/picker/fly/fly_handler.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/information/entity_information.h"
#include "client/ui/text/text.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"

namespace client {

using namespace platform;

void SymbolRecommendedController::Describe(Description<SymbolRecommendedController>& type) {
  type.Members<&SymbolRecommendedController::_items, &SymbolRecommendedController::_showPlusIcon>();
}

void SymbolRecommendedController::Show(const Guid& symbolId) {
  // The buttons are used again for each item. Without this, a tap would also open the relics of
  // earlier items.
  _taps.DisposeItemsAndClear();
  for (const Weak<Button>& item : _items) item->GetNode().SetActive(false);
  std::size_t count = 0;
  for (const auto& [id, relic] : _needs->Spin.Equipments()) {
    if (!relic->Asset.SynergiesWith().Contains(symbolId)) continue;
    // Counting goes on after the buttons run out, because the plus icon depends on the full
    // number. With three buttons and five fitting relics, three are shown and the plus appears.
    if (count < _items.size()) ShowRelic(*_items[count], *relic);
    ++count;
  }
  _showPlusIcon->SetActive(count > _items.size());
  GetNode().SetActive(count > 0);
}

void SymbolRecommendedController::ShowRelic(Button& item, const EquipmentInstance& relic) {
  item.GetNode().SetActive(true);
  item.GetNode().Find("icon")->Get<Image>()->SetPicture(relic.Asset.Sprite());
  // The relic's picture is shown in any case. A tap does something only if there is board
  // information to open and no tutorial is running at this moment.
  if (!_needs->BoardInformation || _needs->GameData.IsInTutorial().Value()) return;
  // Keeps the id and not the relic, because the tap comes later, when the reference may no longer
  // be valid.
  item.Clicked.Add([this, id = relic.InstanceId] { _needs->BoardInformation->ShowRelic(id).Forget(); }).AddTo(_taps);
}

void ItemPickerButton::Describe(Description<ItemPickerButton>& type) {
  type.Members<&ItemPickerButton::_pickButton, &ItemPickerButton::_image, &ItemPickerButton::_amountText,
               &ItemPickerButton::_showEntityInformationController, &ItemPickerButton::_recommendedController>();
}

void ItemPickerButton::Bind(const engine::EntityMetadataReferencesDTO& result, bool isNew) {
  _result = result;
  const IBaseEntityAsset& asset = *_needs->Resources.GetEntity(result.EntityId);
  ShowEntityInformationModel model = _needs->Information.Create(
      EntityUIOptionModel{OptionalEntityInstance(asset, result.EntityBoosterId, result.IsUpgraded)});
  model.IsFirstTimeShown = isNew;
  model.AllowDisplayRelicUpgradeNumbers = false;
  // Not awaited, so the rest of the card is filled without waiting for the information.
  _showEntityInformationController->SetData(std::move(model), /*andActivate=*/true).Forget();

  _recommendedController->Show(result.EntityId);
  // The number counts symbols, so it is hidden for relics and other items.
  _amountText->GetNode().SetActive(asset.EntityType() == engine::EntityType::Symbol);
  // Updates the number, because the player can remove symbols while the offer is open.
  ShowAmountOwned();
  // Assigning replaces the subscription of the previous item, so binding the button again doesn't
  // leave two of them.
  _symbolCount = _needs->Spin.Symbols().ObserveCountChanged().Subscribe([this] { ShowAmountOwned(); });
}

void ItemPickerButton::ShowAmountOwned() const {
  // Compares just the asset, so upgraded and boosted copies count too: two plain ones and an
  // upgraded one give 3.
  const auto isSuch = [this](const auto& symbol) { return symbol.second->Asset.Id() == _result.EntityId; };
  _amountText->SetParams(std::ranges::count_if(_needs->Spin.Symbols(), isSuch));
}

engine::RarityType ItemPickerButton::Rarity() const { return _needs->Resources.GetEntity(_result.EntityId)->Rarity(); }

void ItemPickerButton::NoteChosen() const {
  _needs->TutorialEvents.OnPickerItemClicked(*_image);
  // The position is read now, while the card is still in its place on the screen.
  _needs->Flights.SetLastPickedItemScreenPosition(_image->WorldRect().Center());
}

Event<>& ItemPickerButton::Clicked() const { return _pickButton->Clicked; }

}  // namespace client
