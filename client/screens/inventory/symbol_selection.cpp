#include "client/screens/inventory/symbol_selection.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <map>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/screens/inventory/inventory_entries.h"
#include "client/screens/inventory/stage_shares.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/information/booster_tile.h"
#include "client/ui/scenes/popups.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/terms/run.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/tiles/information_model.h"
#include "client/ui/tiles/tile_list.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/async/pause.h"
#include "engine/api/forecast.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/model/entity/meta_components.h"
#include "platform/scene/component_type.h"
#include "platform/ui/groups.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

namespace SceneConsts {
constexpr SceneName SymbolPickFromInventoryPopup = "SymbolPickFromInventoryPopup";
}

using platform::Ptr;
using platform::Ref;
using platform::Task;
using platform::Weak;
using Selection = SelectWithConfirmationFromInventoryUIController;

namespace {

constexpr float SecondsOfJoy = 0.8f;
constexpr std::size_t MostLargeTiles = 20;  // more would not be seen at once
constexpr Term Chosen{"Items/Chosen"};
constexpr Term MakesWay{"Items/Makes Way"};
constexpr Term Lost{"Items/Lost"};
constexpr Term ChooseToBoost{"Items/Choose To Boost"};
constexpr Term ChooseToCopy{"Items/Choose To Copy"};
constexpr Term OnlyLent{"Items/Only Lent"};
constexpr Term BoostedAlready{"Items/Boosted Already"};
constexpr Term UpgradedAlready{"Items/Upgraded Already"};
constexpr Term NeverUpgraded{"Items/Never Upgraded"};
constexpr Term NeverCopied{"Items/Never Copied"};

engine::InstanceId IdOf(const EntityUIOptionModel& tile) { return tile.Entity->EntityInstance()->InstanceId; }

// Whatever has been done to the symbol before.
bool NeverTakes(ShowConfirmationType change, const SymbolAsset& symbol) {
  return (change == ShowConfirmationType::Upgrade && !symbol.Data().IsUpgradable()) ||
         (change == ShowConfirmationType::Duplicate && !engine::IsDuplicatable(symbol.Data()));
}

}  // namespace

Task<Weak<ISymbolSelection>> OpenSymbolSelection(ScenesController& scenes) {
  const auto root = co_await ShowSceneAs<SceneController>(scenes, SceneConsts::SymbolPickFromInventoryPopup);
  co_return Weak<Selection>(*root->GetNode().GetInChildren<Selection>());
}

Task<SelectedSymbols> ShowSymbolSelectionPopup(ScenesController& scenes, SelectFromInventoryModel model) {
  const Weak<ISymbolSelection> popup = co_await OpenSymbolSelection(scenes);
  const SelectedSymbols selected = co_await popup->Ask(std::move(model));
  co_await popup->Close();
  co_return selected;
}

std::vector<engine::InstanceId> GetBoostableSymbols(const SpinContext& spinContext) {
  std::vector<engine::InstanceId> boostable;
  for (const auto& [id, symbol] : spinContext.Symbols()) {
    if (symbol->Asset.Data().IsBoostable && !symbol->BoosterId) boostable.push_back(id);
  }
  return boostable;
}

SelectFromInventoryModel AskWhomToBoost(const SpinContext& spinContext, std::int32_t amount,
                                        std::vector<platform::Guid> boosterIds) {
  SelectFromInventoryModel question{.ShowConfirmationType = ShowConfirmationType::Boost,
                                    .Options = GetBoostableSymbols(spinContext),
                                    .BoosterIds = std::move(boosterIds)};
  question.SelectionAmount = std::min(amount, static_cast<std::int32_t>(question.Options.size()));
  // A symbol bears one boost, and who misses it here should see why.
  for (const auto& [id, symbol] : spinContext.Symbols()) {
    if (symbol->BoosterId) question.Served.push_back(id);
  }
  return question;
}

void Selection::Inject(const SpinContext& spinContext, const VarnholdResourceProvider& resourceProvider,
                       const engine::GameContextProvider& gameContextProvider, DescriptionParser& parser,
                       ScenesController& scenes, const GameDataController& run) {
  _spinContext = spinContext;
  _resourceProvider = resourceProvider;
  _gameContextProvider = gameContextProvider;
  _parser = parser;
  _scenes = scenes;
  _run = run;
}

Task<SelectedSymbols> Selection::Ask(SelectFromInventoryModel model) {
  _model = std::move(model);
  _tiles.clear();
  _selectedEntities.clear();
  _response.Reset();
  ShowOptions();
  // With fewer to choose from, the player could never answer.
  _model.SelectionAmount =
      std::min(_model.SelectionAmount,
               static_cast<std::int32_t>(std::ranges::count_if(
                   _tiles, [](const EntityUIOptionModel& tile) { return !tile.AdditionalParams.IsGrey; })));
  if (_tiles.empty()) co_return _selectedEntities;

  platform::Subscription choosing = _options->Clicked.Add([this](std::size_t index) { Choose(index); });
  ShowQuestion();
  _fader->Display().Forget();
  const SelectedSymbols selected = co_await _response.Wait();
  choosing.Dispose();
  if (selected && _model.ShowConfirmationType == ShowConfirmationType::Upgrade) co_await Rejoice();
  co_return selected;
}

Task<> Selection::Rejoice() const {
  _confirmButton->SetInteractable(false);
  for (std::size_t i = 0; i < _tiles.size(); ++i) {
    if (std::ranges::count(_selectedEntities, IdOf(_tiles[i])) > 0)
      _joy.Instantiate(*_choice).SetPosition(_options->CenterOf(i));
  }
  return Pause(SecondsOfJoy);
}

Task<> Selection::Close() {
  co_await RollUp(*_fader);
  co_await _scenes->UnloadScene(SceneConsts::SymbolPickFromInventoryPopup);
}

void Selection::ShowOptions() {
  if (_model.ShowConfirmationType == ShowConfirmationType::Boost) SpareTheLent();
  std::vector<engine::InstanceId> all = _model.Options;
  // Whoever misses one of these should see why.
  for (const auto& [id, symbol] : _spinContext->Symbols()) {
    if (!symbol->Asset.IsCurse() && NeverTakes(_model.ShowConfirmationType, symbol->Asset)) _model.Served.push_back(id);
  }
  all.insert(all.end(), _model.Served.begin(), _model.Served.end());
  std::ranges::sort(all, {}, &engine::InstanceId::Id);
  const auto isServed = [this](engine::InstanceId id) { return std::ranges::count(_model.Served, id) > 0; };
  // Those to choose from, the rarest first, then the others: the best may be Common, and has to be on the page. But the
  // window of upgrades stays for the next, and nobody may slip under the finger there.
  const bool keepsPlaces = _model.ShowConfirmationType == ShowConfirmationType::Upgrade;
  std::multimap<std::pair<bool, engine::RarityType>, Ref<const SymbolInstance>, std::greater<>> ordered;
  for (const engine::InstanceId id : all) {
    // One may have left the run since the question was put.
    if (const auto symbol = _spinContext->GetSymbol(id))
      ordered.emplace(std::pair(keepsPlaces || !isServed(id), symbol->RarityType()), symbol);
  }
  StageShares shares(*_run, /*areForACharm=*/_model.ShowConfirmationType == ShowConfirmationType::Boost);
  for (const auto& [rank, symbol] : ordered) {
    _tiles.push_back({.Entity = OptionalEntityInstance(symbol), .ShowInformationWhenClicked = false});
    _tiles.back().AdditionalParams.IsGrey = isServed(symbol->InstanceId);
    shares.Tell(_tiles.back(), {{symbol->InstanceId}});
  }
  MarkBestPayers(_tiles);
  _whatTheyPaid->GetNode().SetActive(shares.AreKnown());
  _whatTheyPaid->SetText(shares.Legend());
  const bool areMany = _tiles.size() > MostLargeTiles;
  platform::Grid& grid = *_options->GetNode().Get<platform::Grid>();
  grid.SetColumns(areMany ? 6 : 5);
  grid.SetCellSize(areMany ? platform::Vector2(118, 135) : platform::Vector2(144, 165));
}

// They would take the charm along, so they get one only where nobody else is left to.
void Selection::SpareTheLent() {
  const auto lent = std::ranges::partition(_model.Options, [this](engine::InstanceId id) { return !IsLent(id); });
  if (std::ssize(_model.Options) - std::ssize(lent) < _model.SelectionAmount) return;
  _model.Served.insert(_model.Served.end(), lent.begin(), lent.end());
  _model.Options.erase(lent.begin(), lent.end());
}

bool Selection::IsLent(engine::InstanceId symbol) const {
  return engine::IsLent(_gameContextProvider->GetGameContext(nullptr, nullptr), symbol);
}

void Selection::ShowQuestion() {
  const std::string title = TitleOf(_model.ShowConfirmationType);
  _titleText->SetText(_model.Title.empty() ? title : _model.Title);
  _confirmText->SetText(_model.Price.empty() ? title : title + " " + _model.Price);
  _exitButton->SetActive(_model.CanCancelWithoutSelecting);
  Sync();
}

void Selection::Sync() {
  std::vector<EntityUIOptionModel> shown = _tiles;
  for (EntityUIOptionModel& tile : shown) {
    const auto choice = std::ranges::find(_selectedEntities, IdOf(tile));
    if (choice == _selectedEntities.end()) continue;
    tile.AdditionalParams.IsSelected = true;
    tile.Entity = OutcomeOf(tile, static_cast<std::size_t>(choice - _selectedEntities.begin()));
  }
  _options->Show(shown);
  _actionText->SetText(_selectedEntities.empty() ? Question() : WhatTheLastBecomes());
  _booster->Show(BoosterOf(_selectedEntities.size()));
  _confirmButton->SetInteractable(IsSelectedAmountAllowed());
  _aboveTheButton->GetNode().SetActive(!AboveTheButton().empty());
  _aboveTheButton->SetText(AboveTheButton());
}

OptionalEntityInstance Selection::OutcomeOf(const EntityUIOptionModel& tile, std::size_t choice) const {
  const auto& symbol = *platform::As<const SymbolInstance>(*tile.Entity->EntityInstance());
  const auto booster = BoosterOf(choice);
  return OptionalEntityInstance(platform::Make<SymbolInstance>(
      symbol.InstanceId, symbol.Counter, symbol.Asset, booster ? std::optional(booster->Id()) : symbol.BoosterId,
      symbol.IsUpgraded || _model.ShowConfirmationType == ShowConfirmationType::Upgrade));
}

// Once all are chosen, the last one's stays.
Ptr<const EntityBoosterAsset> Selection::BoosterOf(std::size_t choice) const {
  const std::vector<platform::Guid>& boosters = _model.BoosterIds;
  return boosters.empty() ? nullptr : _resourceProvider->GetBooster(boosters[std::min(choice, boosters.size() - 1)]);
}

std::string Selection::Question() const {
  const std::string lost = _model.Lost.empty() ? "" : Lost(fmt::format("{}", fmt::join(_model.Lost, ", "))) + "\n";
  if (!_model.Description.empty()) return lost + _parser->ParseDescription(_model.Description);
  if (_model.ShowConfirmationType == ShowConfirmationType::Boost) return lost + ChooseToBoost();
  if (_model.ShowConfirmationType == ShowConfirmationType::Duplicate) return lost + ChooseToCopy();
  return lost + ScriptLocalization::Code::Selection_Description_Template(TitleOf(_model.ShowConfirmationType));
}

std::string Selection::WhatTheLastBecomes() const {
  const EntityUIOptionModel& tile = *std::ranges::find(_tiles, _selectedEntities.back(), IdOf);
  if (_model.MakeWayForRarer) {
    const engine::RarityType rarest = engine::RarityType::Legendary;
    const auto next = static_cast<engine::RarityType>(static_cast<std::int32_t>(tile.Asset().Rarity()) + 1);
    return MakesWay(tile.Asset().Name(), EnumLocalization::GetText(std::min(next, rarest)));
  }
  return WhatItBecomes(tile, {OutcomeOf(tile, _selectedEntities.size() - 1)}, *_gameContextProvider, *_parser);
}

std::string Selection::AboveTheButton() const {
  return _model.SelectionAmount > 1 ? Chosen(_selectedEntities.size(), _model.SelectionAmount) : _model.Purse;
}

void Selection::Choose(std::size_t index) {
  const EntityUIOptionModel& tile = _tiles.at(index);
  if (tile.AdditionalParams.IsGrey) {
    const ShowConfirmationType change = _model.ShowConfirmationType;
    const Term& reason = change == ShowConfirmationType::Boost       ? IsLent(IdOf(tile)) ? OnlyLent : BoostedAlready
                         : change == ShowConfirmationType::Duplicate ? NeverCopied
                         : tile.IsUpgraded()                         ? UpgradedAlready
                                                                     : NeverUpgraded;
    // The button must not stand for another symbol than the words do.
    if (_model.SelectionAmount == 1) _selectedEntities.clear();
    Sync();
    return _actionText->SetText(reason(tile.Asset().Name()));
  }
  const engine::InstanceId id = IdOf(tile);
  if (std::erase(_selectedEntities, id) == 0) {
    if (std::ssize(_selectedEntities) == _model.SelectionAmount) _selectedEntities.pop_back();
    _selectedEntities.push_back(id);
  }
  Sync();
}

bool Selection::IsSelectedAmountAllowed() const {
  return std::ssize(_selectedEntities) >= (_model.CanSelectPartialAmount ? 1 : _model.SelectionAmount);
}

void Selection::TryConfirm() {
  if (IsSelectedAmountAllowed()) _response.Give(_selectedEntities);
}

void Selection::Describe(platform::Description<Selection>& type) {
  type.Members<&Selection::_fader, &Selection::_titleText, &Selection::_actionText, &Selection::_booster,
               &Selection::_options, &Selection::_whatTheyPaid, &Selection::_choice, &Selection::_joy,
               &Selection::_aboveTheButton, &Selection::_confirmButton, &Selection::_confirmText,
               &Selection::_exitButton>()
      .Tagged(platform::Operation::Of<&Selection::TryConfirm>())
      .Tagged(platform::Operation::Of<&Selection::Cancel>());
}

}  // namespace client
