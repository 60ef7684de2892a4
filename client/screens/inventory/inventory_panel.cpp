#include "client/screens/inventory/inventory_panel.h"

#include "client/contracts/screens/entity_info.h"
#include "client/contracts/screens/inventory.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/slot_machine.h"
#include "client/run/machine/game_state_handler.h"
#include "client/screens/inventory/inventory_entries.h"
#include "client/screens/inventory/remove_tokens.h"
#include "client/state/bars/return_back.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/information/symbol_count_warning.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/information_model.h"
#include "client/ui/tiles/library_button.h"
#include "client/ui/tiles/tile_list.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/async/handles_and_taps.h"
#include "engine/model/run/input_states.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"

namespace client {

using platform::Operation;
using platform::Task;

void ShowInventoryPanel() { InventoryUIController::instance()->ShowFromInventory(/*removeMode=*/false); }
void ShowSymbolsToRemove() { InventoryUIController::instance()->ShowFromInventory(/*removeMode=*/true); }

void InventoryUIController::InternalInit() {
  _symbols->Clicked.Add([this](std::size_t i) { OnClickedItem(_symbolTiles.at(i)).Forget(); }).AddTo(UntilDestroyed());
  _relics->Clicked.Add([this](std::size_t i) { OnClickedItem(_relicTiles.at(i)).Forget(); }).AddTo(UntilDestroyed());
}

void InventoryUIController::ShowFromInventory(bool removeMode) {
  _whileShown.DisposeItemsAndClear();
  SetRemoveMode(removeMode);
  _popup->Display().Forget();
  // Hides the navigation bar, because a tap beside the satchel closes it and must not open a tab.
  _whileShown.Add(_needs->NavigationBar.Request(ReturnBackButtonModel::CreateHideNavBar("Satchel", *this)));
  _library->SetHero(_needs->GameData.CurrentHero()).Forget();
  _needs->RemoveTokens.Tokens().Subscribe([this](const RemoveTokens&) { Sync(); }).AddTo(_whileShown);
  _needs->RemoveTokens.SymbolRemoved.Add([this](auto, auto) { Sync(); }).AddTo(_whileShown);
}

Task<> InventoryUIController::Close() {
  _whileShown.DisposeItemsAndClear();
  return RollUp(*_popup);
}

bool InventoryUIController::CanRemove() const {
  // Symbols can't be removed during a question mark, because its options depend on them.
  return _needs->RemoveTokens.Tokens().Value().CanBeUsed() &&
         !platform::Is<engine::QuestionMarkInputState>(_needs->Loop.NextInputState().Value());
}

void InventoryUIController::SetRemoveMode(bool isRemoveMode) {
  _isRemoveMode = isRemoveMode;
  Sync();
}

void InventoryUIController::Sync() {
  _isRemoveMode = _isRemoveMode && CanRemove();
  for (const auto& node : _inRegularMode) node->SetActive(!_isRemoveMode);
  for (const auto& node : _inRemoveMode) node->SetActive(_isRemoveMode);
  SyncTiles();
  SyncButtons();
  SyncSymbolCountText();
}

void InventoryUIController::SyncTiles() {
  const engine::InventoryDTO& inventory = _needs->GameData.Inventory().Value();
  _symbolTiles = GetSymbolStacks(_needs->GameData, _needs->Spin, _needs->Resources, _needs->Contexts, _isRemoveMode);
  for (EntityUIOptionModel& tile : _symbolTiles)
    tile.AdditionalParams.IsMarkedForRemoval = _isRemoveMode && tile.HasInstance();
  _symbols->Show(_symbolTiles);

  _relicTiles = GetActiveRelics(inventory, _needs->Spin);
  _relicSection->SetActive(!_isRemoveMode && !_relicTiles.empty());
  if (_relicSection->IsActiveSelf()) _relics->Show(_relicTiles);
}

void InventoryUIController::SyncButtons() {
  const RemoveTokens& tokens = _needs->RemoveTokens.Tokens().Value();
  _watchRewardVideo->SetActive(tokens.IsAdOffered());
  _switchToRemove->GetNode().SetActive(!_isRemoveMode && !tokens.IsAdOffered());
  _switchToRemove->SetInteractable(CanRemove());
  for (const auto& count : _removeTokenCounts) count->SetParams(tokens.Amount);
}

void InventoryUIController::SyncSymbolCountText() {
  const std::int32_t count = _needs->GameData.SymbolCount();
  _symbolCountWarning->SetData({count, _needs->Machine.Size(), _needs->Machine.ExtraEmptyItems()});
  _symbolCount->SetParams(_symbolCountWarning->WarningColor(), count);
}

Task<> InventoryUIController::OnSymbolCountWarningButtonClicked() { return _symbolCountWarning->Show(); }

Task<> InventoryUIController::OnClickedWatchRewardVideo() {
  if (co_await _needs->RemoveTokens.TryGetTokensForAd() && !IsDestroyed()) SetRemoveMode(true);
}

Task<> InventoryUIController::OnClickedItem(EntityUIOptionModel tile) {
  const auto instance = tile.Entity->EntityInstance();
  if (_isRemoveMode) {
    RefuseLateTaps().Forget();  // a double tap would also remove the next symbol, which slides under the finger
    if (instance) co_await _needs->RemoveTokens.TryRemoveSymbol(instance->InstanceId);
  } else if (platform::Is<SymbolInstance>(instance)) {
    co_await ShowEntityInfoPopup(_needs->Scenes, co_await _needs->Information.Create(_needs->Spin, instance->InstanceId,
                                                                                     /*withDestroyed=*/false,
                                                                                     /*showAsUnlockedAlways=*/true));
  } else {
    co_await ShowEntityInfoPopup(_needs->Scenes, _needs->Information.Create(tile));
  }
}

void InventoryUIController::Describe(platform::Description<InventoryUIController>& type) {
  using Panel = InventoryUIController;
  type.Base<SingletonBase>()
      .Members<&Panel::_popup, &Panel::_symbols, &Panel::_relics, &Panel::_relicSection, &Panel::_inRegularMode,
               &Panel::_inRemoveMode, &Panel::_switchToRemove, &Panel::_watchRewardVideo, &Panel::_removeTokenCounts,
               &Panel::_library, &Panel::_symbolCount, &Panel::_symbolCountWarning>()
      .Tagged(Operation::Of<&Panel::Close>())
      .Tagged(Operation::Of<&Panel::OnSymbolCountWarningButtonClicked>())
      .Tagged(Operation::Of<&Panel::OnClickedSwitchToRemove>())
      .Tagged(Operation::Of<&Panel::ReturnToInventory>())
      .Tagged(Operation::Of<&Panel::OnClickedWatchRewardVideo>());
}

}  // namespace client
