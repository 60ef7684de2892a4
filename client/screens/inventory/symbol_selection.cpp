/*
 * Lets the player choose symbols in a popup and returns their ids, or nothing if the player
 * cancelled. ShowSymbolSelectionPopup loads the scene, awaits Ask and unloads the scene. Within
 * Ask, taps change the list of chosen ids, Sync redraws everything from that list, and TryConfirm
 * or Cancel gives the answer that Ask waits for. The tiles are sorted once before they are shown,
 * and after that an index means the same tile in the list and on the screen.
 */
#include "client/screens/inventory/symbol_selection.h"

#include <algorithm>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/information/booster_tile.h"
#include "client/ui/scenes/show_scene_as.h"
#include "client/ui/text/terms/run.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/information_model.h"
#include "client/ui/tiles/tile_list.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/async/pause.h"
#include "engine/config/entities/symbol_metadata.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/groups.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

namespace SceneConsts {
constexpr SceneName SymbolPickFromInventoryPopup = "SymbolPickFromInventoryPopup";
}

using platform::Ptr;
using platform::Task;
using Selection = SelectWithConfirmationFromInventoryUIController;

namespace {

constexpr float SecondsOfJoy = 0.8f;
constexpr std::size_t MostLargeTiles = 20;  // with more, some would not be visible at once

// Only for tiles that stand for a symbol of the run, as those made in Ask do.
engine::InstanceId IdOf(const EntityUIOptionModel& tile) { return tile.Entity->EntityInstance()->InstanceId; }

}  // namespace

Task<SelectedSymbols> ShowSymbolSelectionPopup(ScenesController& scenes, SelectFromInventoryModel model) {
  const auto root = co_await ShowSceneAs<SceneController>(scenes, SceneConsts::SymbolPickFromInventoryPopup);
  const SelectedSymbols selected = co_await root->GetNode().GetInChildren<Selection>()->Ask(std::move(model));
  co_await scenes.UnloadScene(SceneConsts::SymbolPickFromInventoryPopup);
  co_return selected;
}

std::vector<engine::InstanceId> GetBoostableSymbols(const SpinContext& spinContext) {
  std::vector<engine::InstanceId> boostable;
  for (const auto& [id, symbol] : spinContext.Symbols()) {
    // A symbol holds one booster at most, so those that have one are left out.
    if (symbol->Asset.Data().IsBoostable && !symbol->BoosterId) boostable.push_back(id);
  }
  return boostable;
}

Task<SelectedSymbols> Selection::Ask(SelectFromInventoryModel model) {
  _model = std::move(model);
  for (const engine::InstanceId id : _model.Options) {
    // Leaves out symbols that have left the run since the engine's question.
    if (const auto symbol = _needs->Spin.GetSymbol(id))
      _tiles.push_back({.Entity = OptionalEntityInstance(symbol), .ShowInformationWhenClicked = false});
  }
  // If there are fewer symbols than the player must choose, lowers the number. Otherwise the popup could never be
  // closed.
  _model.SelectionAmount = std::min(_model.SelectionAmount, static_cast<std::int32_t>(_tiles.size()));
  // Returns an empty choice, not a cancelled one, before anything is faded in.
  if (_tiles.empty()) co_return _selectedEntities;

  platform::Subscription choosing = _options->Clicked.Add([this](std::size_t index) { TrySelect(index).Forget(); });
  ShowQuestion();
  _fader->Display().Forget();
  const SelectedSymbols selected = co_await _response.Wait();
  // From here taps no longer count, so the choice can't change while the popup celebrates and
  // rolls up.
  choosing.Dispose();
  if (selected && _model.ShowConfirmationType == ShowConfirmationType::Upgrade) co_await Rejoice();
  co_await RollUp(*_fader);
  co_return selected;
}

void Selection::ShowQuestion() {
  const auto byRarity = [](const EntityUIOptionModel& tile) { return tile.Entity->EntityInstance()->RarityType(); };
  // Symbols with equal rarity keep their order.
  for (auto tile = _tiles.begin(); tile != _tiles.end(); ++tile) {
    // An insertion sort with the highest rarity first. The upper bound lies behind the equal ones,
    // which keeps their order: rarities 1, 3, 2, 3 become 3, 3, 2, 1, with the first 3 still in
    // front.
    const auto place = std::ranges::upper_bound(_tiles.begin(), tile, byRarity(*tile), std::greater(), byRarity);
    std::rotate(place, tile, tile + 1);
  }
  // Up to 20 tiles fill four rows of 5. From 21 on there are 6 in a row, and the smaller cells
  // keep the width about the same: 6 × 118 = 708 against 5 × 144 = 720.
  const bool areMany = _tiles.size() > MostLargeTiles;
  platform::Grid& grid = *_options->GetNode().Get<platform::Grid>();
  grid.SetColumns(areMany ? 6 : 5);
  grid.SetCellSize(areMany ? platform::Vector2(118, 135) : platform::Vector2(144, 165));

  // For a single symbol, the information popup does the confirming.
  _confirmationArea->SetActive(_model.SelectionAmount > 1);
  _exitButton->SetActive(_model.CanCancelWithoutSelecting);
  ShowWords();
  // Writes the texts again after a change of language, for as long as this component exists.
  platform::TheLocalization().Localized.Add([this] { ShowWords(); }).AddTo(UntilDestroyed());
}

void Selection::ShowWords() {
  const std::string title = TitleOf(_model.ShowConfirmationType);
  _titleText->SetText(title);
  _actionText->SetText(ScriptLocalization::Code::Selection_Description_Template(title));
  Sync();
}

// Must follow each change of the chosen ids, because the marks on the tiles, the booster, the
// button and the count are all derived from them.
void Selection::Sync() {
  for (EntityUIOptionModel& tile : _tiles)
    tile.AdditionalParams.IsSelected = std::ranges::count(_selectedEntities, IdOf(tile)) != 0;
  _options->Show(_tiles);
  _booster->Show(BoosterOf(_selectedEntities.size()));
  _confirmButton->SetInteractable(IsSelectedAmountAllowed());
  _selectedAmountText->SetParams(_selectedEntities.size(), _model.SelectionAmount);
}

// When all symbols have been chosen, the last booster stays visible.
Ptr<const EntityBoosterAsset> Selection::BoosterOf(std::size_t choice) const {
  const std::vector<platform::Guid>& boosters = _model.BoosterIds;
  // The index is the number of symbols chosen before. With two boosters, 0 gives the first, 1 the
  // second, and 2 is lowered to 1. Without boosters the result is null.
  return boosters.empty() ? nullptr : _needs->Resources.GetBooster(boosters[std::min(choice, boosters.size() - 1)]);
}

Task<> Selection::TrySelect(std::size_t index) {
  const EntityUIOptionModel tile = _tiles.at(index);
  if (std::erase(_selectedEntities, IdOf(tile)) != 0) co_return Sync();
  // Once enough are chosen, a tap on another does nothing until one has been put back.
  if (std::ssize(_selectedEntities) >= _model.SelectionAmount) co_return;
  _selectedEntities.push_back(IdOf(tile));
  Sync();
  co_await ShowConfirmFromInfo(tile);
}

Task<> Selection::ShowConfirmFromInfo(EntityUIOptionModel tile) {
  // Taken before the entity is replaced below, because the id is needed to undo the choice.
  const engine::InstanceId id = IdOf(tile);
  // The symbol is in the list already, so its own booster is at the size minus 1. It is shown as
  // if it had that booster.
  if (const auto booster = BoosterOf(_selectedEntities.size() - 1))
    tile.Entity = OptionalEntityInstance(tile.Asset(), booster->Id(), tile.IsUpgraded());
  ShowEntityInformationModel information = _needs->Information.Create(tile);
  information.ShowInUpgradedState |= _model.ShowConfirmationType == ShowConfirmationType::Upgrade;
  information.SelectionScreenContextType = _model.ShowConfirmationType;
  const auto action = co_await ShowEntityInfoPopup(_needs->Scenes, std::move(information));
  // The popup may outlast this component, whose members must not be touched then.
  if (IsDestroyed()) co_return;
  // Leaving the information takes the choice back. Otherwise the symbol stays chosen, and for a
  // single one that is the answer.
  if (action == ShowEntityInformationCloseActionType::Exit) {
    std::erase(_selectedEntities, id);
    Sync();
  } else if (_model.SelectionAmount == 1) {
    TryConfirm();
  }
}

bool Selection::IsSelectedAmountAllowed() const {
  // TrySelect never goes above the amount, so without partial choices this means exactly that
  // many.
  return std::ssize(_selectedEntities) >= (_model.CanSelectPartialAmount ? 1 : _model.SelectionAmount);
}

void Selection::TryConfirm() {
  // Checks again by itself, because both the button and the information popup lead here.
  if (IsSelectedAmountAllowed()) _response.Give(_selectedEntities);
}

Task<> Selection::Rejoice() const {
  _confirmButton->SetInteractable(false);
  for (std::size_t i = 0; i < _tiles.size(); ++i) {
    // Uses the marks from the last Sync, which still fit, as taps no longer count by now.
    if (_tiles[i].AdditionalParams.IsSelected) _joy.Instantiate(*_choice).SetPosition(_options->CenterOf(i));
  }
  return Pause(SecondsOfJoy);
}

void Selection::Describe(platform::Description<Selection>& type) {
  type.Members<&Selection::_fader, &Selection::_titleText, &Selection::_actionText, &Selection::_booster,
               &Selection::_options, &Selection::_choice, &Selection::_joy, &Selection::_confirmationArea,
               &Selection::_selectedAmountText, &Selection::_confirmButton, &Selection::_exitButton>()
      .Tagged(platform::Operation::Of<&Selection::TryConfirm>())
      .Tagged(platform::Operation::Of<&Selection::Cancel>());
}

}  // namespace client
