#include "client/screens/inventory/inventory_panel.h"

#include <algorithm>

#include "client/contracts/screens/entity_info.h"
#include "client/contracts/screens/inventory.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/board/room_on_board.h"
#include "client/run/machine/game_state_handler.h"
#include "client/screens/inventory/removal_choice.h"
#include "client/screens/inventory/remove_tokens.h"
#include "client/screens/inventory/stage_shares.h"
#include "client/state/bars/nav_bar_context.h"
#include "client/ui/fader/game_event_system.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/information/symbol_count_warning.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/information_model.h"
#include "client/ui/tiles/library_button.h"
#include "client/ui/tiles/tile_list.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/async/pause.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/model/run/input_states.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using platform::Operation;
using platform::Task;

namespace {

constexpr float SecondsToSeeThemGone = 0.4f;
constexpr Term RemoveLeavesRoom{"Items/Remove Leaves Room"};
constexpr Term RemoveMakesRoomForNow{"Items/Remove Makes Room For Now"};
constexpr Term RemoveThinsOut{"Items/Remove Thins Out"};
constexpr Term NoRemovals{"Items/No Removals"};
constexpr Term NoRemovalNow{"Items/No Removal Now"};

}  // namespace

void ShowInventoryPanel() { InventoryUIController::instance()->ShowFromInventory(/*removeMode=*/false); }
void ShowSymbolsToRemove() { InventoryUIController::instance()->ShowFromInventory(/*removeMode=*/true); }

void InventoryUIController::Inject(const VarnholdResourceProvider& resourceProvider,
                                   const engine::GameContextProvider& gameContextProvider, GameDataController& gameData,
                                   SpinContext& spinContext, RemoveTokenController& removeTokens,
                                   IMainGameStateController& gameState, const RoomOnBoard& room,
                                   ShowEntityInformationModelFactory& informationFactory,
                                   ScenesController& scenesController, MinimizeNavigationBarController& navigationBar) {
  _resourceProvider = resourceProvider;
  _gameContextProvider = gameContextProvider;
  _gameData = gameData;
  _spinContext = spinContext;
  _removeTokens = removeTokens;
  _gameState = gameState;
  _room = room;
  _informationFactory = informationFactory;
  _scenesController = scenesController;
  _navigationBar = navigationBar;
}

void InventoryUIController::InternalInit() {
  _symbols->Clicked.Add([this](std::size_t i) { OnClickedSymbols(_symbolStacks.at(i)); }).AddTo(UntilDestroyed());
  _relics->Clicked.Add([this](std::size_t i) { ShowItem(_relicTiles.at(i)).Forget(); }).AddTo(UntilDestroyed());
}

void InventoryUIController::ShowFromInventory(bool removeMode) {
  _whileShown.DisposeItemsAndClear();
  SetRemoveMode(removeMode);
  _popup->Display().Forget();
  _whileShown.Add(_navigationBar->MinimizeNavbar());  // a tap beside the satchel closes it, and mustn't open a tab
  _library->SetHero(_gameData->CurrentHero()).Forget();
  _removeTokens->Tokens().Subscribe([this](const RemoveTokens&) { Sync(); }).AddTo(_whileShown);
  _removeTokens->SymbolRemoved.Add([this](auto, auto) { Sync(); }).AddTo(_whileShown);
}

Task<> InventoryUIController::Close() {
  _whileShown.DisposeItemsAndClear();
  return RollUp(*_popup);
}

bool InventoryUIController::CanRemove() const {
  // A question mark has counted on the symbols that there are.
  return _removeTokens->Tokens().Value().Amount > 0 &&
         !platform::Is<engine::QuestionMarkInputState>(_gameState->NextInputState().Value());
}

void InventoryUIController::SetRemoveMode(bool isRemoveMode) {
  _isRemoveMode = isRemoveMode;
  _removalChoice->Clear();
  Sync();
}

void InventoryUIController::Sync() {
  _isRemoveMode = _isRemoveMode && CanRemove();
  _removalChoice->Refresh();
  for (const auto& node : _inRegularMode) node->SetActive(!_isRemoveMode);
  for (const auto& node : _inRemoveMode) node->SetActive(_isRemoveMode);
  SyncTiles();
  SyncButtons();
  SyncSymbolCountText();
}

void InventoryUIController::SyncTiles() {
  const engine::InventoryDTO& inventory = _gameData->Inventory().Value();
  _symbolStacks = GetSymbolStacks(inventory, -_room->BesideOthers().Surplus(), *_spinContext, *_resourceProvider,
                                  *_gameContextProvider);
  StageShares shares(*_gameData);
  std::vector<EntityUIOptionModel> tiles;
  for (SymbolStack& stack : _symbolStacks) {
    shares.Tell(stack.Tile, stack.Symbols);
    tiles.push_back(stack.Tile);
    // What has to stay keeps its place, so that nothing moves under the finger.
    if (_isRemoveMode) tiles.back().AdditionalParams.ChosenForRemoval = _removalChoice->CountOf(stack);
  }
  MarkBestPayers(tiles);
  _symbols->Show(tiles);

  _relicTiles = GetActiveRelics(inventory, *_spinContext);
  _relicSection->SetActive(!_isRemoveMode && !_relicTiles.empty());
  if (_relicSection->IsActiveSelf()) {
    for (EntityUIOptionModel& relic : _relicTiles) shares.Tell(relic, {{relic.Entity->EntityInstance()->InstanceId}});
    _relics->Show(_relicTiles);
  }
  _whatTheyPaid->GetNode().SetActive(shares.AreKnown());
  _whatTheyPaid->SetText(_isRemoveMode ? shares.Legend() : shares.Sum());
  _removalChoice->GetNode().SetActive(_isRemoveMode || shares.AreKnown());
}

void InventoryUIController::SyncButtons() {
  const RemoveTokens& tokens = _removeTokens->Tokens().Value();
  _watchRewardVideo->SetActive(tokens.IsAdOffered());
  _switchToRemove->GetNode().SetActive(!_isRemoveMode && tokens.IsAllowed && !tokens.IsAdOffered());
  _switchToRemove->SetRefusing(!CanRemove());
  for (const auto& count : _removeTokenCounts) count->SetParams(tokens.Amount);
}

void InventoryUIController::SyncSymbolCountText() {
  const SymbolCountWarningModel room = _room->BesideOthers();
  _symbolCountWarning->SetData(room);
  // Which tells what the stack without a symbol is.
  _symbolCount->ReplaceTemplate(platform::TheLocalization().Translate(
      room.Surplus() < 0 ? "Items/Symbols And Room" : "Code/InventoryUI/SymbolCountFormat"));
  _symbolCount->SetParams(_symbolCountWarning->WarningColor(), room.SymbolCount, -room.Surplus());

  _removeEffect->SetText(_room->IsCrowded()   ? RemoveThinsOut()
                         : room.Surplus() > 0 ? RemoveMakesRoomForNow()
                                              : RemoveLeavesRoom());
}

void InventoryUIController::OnClickedSwitchToRemove() {
  if (CanRemove()) return SetRemoveMode(true);
  _removalChoice->Say((_removeTokens->Tokens().Value().Amount > 0 ? NoRemovalNow : NoRemovals)());
}

Task<> InventoryUIController::OnSymbolCountWarningButtonClicked() { return _symbolCountWarning->Show(); }

Task<> InventoryUIController::OnClickedWatchRewardVideo() {
  if (co_await _removeTokens->TryGetTokensForAd() && !IsDestroyed()) SetRemoveMode(true);
}

void InventoryUIController::OnClickedSymbols(const SymbolStack& stack) {
  if (!_isRemoveMode) return ShowItem(stack.Tile).Forget();
  _removalChoice->Choose(stack);
  SyncTiles();
}

Task<> InventoryUIController::OnClickedRemove() {
  {
    const platform::Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
    co_await _removeTokens->TryRemoveSymbols(_removalChoice->Symbols());
    co_await Pause(SecondsToSeeThemGone);
  }
  co_await Close();
}

Task<> InventoryUIController::ShowItem(EntityUIOptionModel tile) {
  const auto symbol = platform::As<const SymbolInstance>(tile.Entity->EntityInstance());
  if (!symbol) {
    co_await ShowEntityInfoPopup(*_scenesController, _informationFactory->Create(tile));
    co_return;
  }
  const engine::InstanceId id = symbol->InstanceId;
  ShowEntityInformationModel information =
      co_await _informationFactory->Create(*_spinContext, id, /*withDestroyed=*/false, /*showAsUnlockedAlways=*/true);
  information.EntityUIOptionModel->AdditionalParams = tile.AdditionalParams;
  // It can be removed right there. Nothing brings it back, so that takes a tap of its own.
  const bool canGo = CanRemove() && symbol->Asset.Data().RemovalType == engine::SymbolRemovalType::Default;
  if (canGo && !information.IsGoblin) information.SelectionScreenContextType = ShowConfirmationType::Remove;
  const auto answer = co_await ShowEntityInfoPopup(*_scenesController, std::move(information));
  if (answer == ShowEntityInformationCloseActionType::Confirm && !IsDestroyed())
    co_await _removeTokens->TryRemoveSymbols({id});
}

void InventoryUIController::Describe(platform::Description<InventoryUIController>& type) {
  using Panel = InventoryUIController;
  type.Base<SingletonBase>()
      .Members<&Panel::_popup, &Panel::_symbols, &Panel::_relics, &Panel::_relicSection, &Panel::_inRegularMode,
               &Panel::_inRemoveMode, &Panel::_switchToRemove, &Panel::_watchRewardVideo, &Panel::_removeTokenCounts,
               &Panel::_removalChoice, &Panel::_removeEffect, &Panel::_whatTheyPaid, &Panel::_library,
               &Panel::_symbolCount, &Panel::_symbolCountWarning>()
      .Tagged(Operation::Of<&Panel::Close>())
      .Tagged(Operation::Of<&Panel::OnSymbolCountWarningButtonClicked>())
      .Tagged(Operation::Of<&Panel::OnClickedSwitchToRemove>())
      .Tagged(Operation::Of<&Panel::ReturnToInventory>())
      .Tagged(Operation::Of<&Panel::OnClickedRemove>())
      .Tagged(Operation::Of<&Panel::OnClickedWatchRewardVideo>());
}

}  // namespace client
