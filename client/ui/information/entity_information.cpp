/*
 * Draws everything about one entity from a model, and passes the player's clicks on as
 * observables. HandleDataInternal runs for new data and hands the tile to one method for each
 * region of the view. The view never switches between the two forms of a symbol itself: a click
 * goes out through _onShowUpgradedViewRequest, the controller puts the wish into a copy of its
 * model, and the new data draws the view again. Inject has to come first, since descriptions,
 * groups and boosters are fetched through _needs.
 */
#include "client/ui/information/entity_information.h"

#include <algorithm>

#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/information/booster_tile.h"
#include "client/ui/information/fact_list.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/count_badge.h"
#include "client/utils/scene/node_extensions.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/entity/entity_group.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

constexpr Term TimesToShow{"Items/Times To Show"};
constexpr Term CurseRarity{"Information/Curse"};
constexpr Term Upgraded{"Information/Upgraded"};

// Only symbols can be curses. For other assets, such as relics, the cast gives null and the answer
// is false.
bool IsCurse(const IBaseEntityAsset& asset) {
  const auto symbol = As<const SymbolAsset>(asset);
  return symbol && symbol->IsCurse();
}

// Changes the name's colour to the rarity's: "card.common" becomes "card.epic", and "heading on-common" becomes
// "heading on-epic".
std::string InColourOf(const IBaseEntityAsset& asset, const std::string& name) {
  // Without a dot or hyphen, find_last_of gives npos, and npos + 1 is 0, so the colour replaces
  // the whole name. The colour itself must contain neither character: after "card.deep-red", the
  // next change would only replace "red".
  return name.substr(0, name.find_last_of(".-") + 1) + ColourOf(asset);
}

}  // namespace

void ShowEntityInformationView::Describe(Description<ShowEntityInformationView>& type) {
  using This = ShowEntityInformationView;
  type.Members<&This::_iconImage, &This::_nameText, &This::_specialEffectsText, &This::_facts, &This::_rarityText,
               &This::_givesText, &This::_levelText, &This::_rarityImages, &This::_rarityGlows, &This::_curseGlow,
               &This::_groups, &This::_groupChip, &This::_boosterBadge, &This::_counterText,
               &This::_boosterUiController, &This::_isNewArea, &This::_permaItemIndicatorContainer,
               &This::_showUpgradeEquipmentIndicator, &This::_showSymbolUpgradedIndicator,
               &This::_disableWhenOnlyHistoryIsShowing, &This::_enableUpgradedView, &This::_disableUpgradedView,
               &This::_closeButtons, &This::_confirmActionButtons, &This::_confirmationButtonsArea,
               &This::_genericSymbol, &This::_heroSymbol>();
  // A template may leave out _facts or _specialEffectsText, but not both, because ShowWhatItDoes
  // writes to the label without a check if there is no fact list.
  for (const char* part :
       {"_specialEffectsText", "_facts", "_rarityText", "_givesText", "_levelText", "_curseGlow", "_groups",
        "_groupChip", "_boosterBadge", "_counterText", "_isNewArea", "_permaItemIndicatorContainer",
        "_showUpgradeEquipmentIndicator", "_showSymbolUpgradedIndicator", "_enableUpgradedView", "_disableUpgradedView",
        "_confirmationButtonsArea"}) {
    type.Tagged(Optional{part});
  }
}

void ShowEntityInformationView::HandleDataInternal() {
  const std::optional<EntityUIOptionModel>& tile = GetModel().EntityUIOptionModel;
  for (const Part& part : _disableWhenOnlyHistoryIsShowing) ShowPart(part, tile.has_value());
  // Comes before the early return, so that the view can be closed even if it has no tile.
  BindButtons();
  if (!tile) return;
  ShowPicture(*tile);
  ShowWords(*tile);
  ShowRarity(tile->Asset());
  ShowGroups(*tile);
  ShowMarks(*tile);
}

void ShowEntityInformationView::ShowPicture(const EntityUIOptionModel& tile) const {
  const Ptr<const EntityBoosterAsset> booster = BoosterOf(tile);
  _iconImage->SetPicture(tile.Asset().Sprite());
  // The locked tint goes before the tints for upgrades and boosters.
  _iconImage->SetTint(tile.IsLocked() ? "locked" : TintOf(tile.Asset(), tile.IsUpgraded(), booster));
  ShowCountBadge(_counterText, tile);
  if (!_boosterBadge) return;
  _boosterBadge->GetNode().SetActive(static_cast<bool>(booster));
  if (booster) _boosterBadge->SetPicture(booster->Icon());
}

void ShowEntityInformationView::ShowWords(const EntityUIOptionModel& tile) {
  const ShowEntityInformationModel& model = GetModel();
  const IBaseEntityAsset& asset = tile.Asset();
  const bool isUpgraded = model.ShowInUpgradedState;
  // A locked tile keeps its picture but not its name, and below it also hides its booster's tile.
  _nameText->SetText(tile.IsLocked() ? "?" : NameOf(asset, isUpgraded));
  const auto symbol = As<const SymbolAsset>(asset);
  _nameText->SetColor(symbol && symbol->Hero() ? _heroSymbol : _genericSymbol);

  ShowWhatItDoes(tile);
  _boosterUiController->Show(tile.IsLocked() ? nullptr : BoosterOf(tile));

  if (_givesText) {
    const bool isSymbol = asset.EntityType() == engine::EntityType::Symbol;
    _givesText->GetNode().Parent()->SetActive(isSymbol);
    if (isSymbol) _givesText->SetText(GetGivesText(_needs->Contexts, asset, tile.IsLocked(), isUpgraded));
  }
  if (_levelText) {
    _levelText->GetNode().SetActive(model.LevelIndex.has_value());
    // Levels are counted from zero in the model, so index 0 is shown as level 1.
    if (model.LevelIndex) _levelText->SetParams(*model.LevelIndex + 1);
  }
}

// Writes either to the fact list or, if the template has none, to the single label. A locked tile
// shows just its reason. If that reason is empty, the usual description appears.
void ShowEntityInformationView::ShowWhatItDoes(const EntityUIOptionModel& tile) const {
  const bool isUpgraded = GetModel().ShowInUpgradedState;
  const bool showsNextLevel = GetModel().AllowDisplayRelicUpgradeNumbers;
  const platform::Guid& id = tile.Asset().Id();
  // A locked tile must carry its EntityLockedVisualData, which is read here without a check.
  const std::string lockedReason = tile.IsLocked() ? tile.EntityLockedVisualData->LockedReason : "";
  if (!_facts) {
    return _specialEffectsText->SetText(lockedReason.empty()
                                            ? _needs->Descriptions.GetItemDescription(id, isUpgraded, showsNextLevel)
                                            : _needs->Descriptions.ParseDescription(lockedReason));
  }
  if (!lockedReason.empty()) return _facts->Show({{.Text = _needs->Descriptions.ParseDescription(lockedReason)}});
  std::vector<Fact> facts = _needs->Descriptions.ExplainItem(id, isUpgraded, showsNextLevel);
  // The counter belongs to an instance in a run, so a tile made from an asset alone must not reach
  // it. HasInstance is therefore tested first.
  if (tile.HasInstance() && CountsDown(tile) && !IsCurse(tile.Asset()))
    facts.push_back({.Text = TimesToShow(tile.Entity->EntityInstance()->Counter)});
  if (isUpgraded) facts.push_back(_needs->Descriptions.TellBeforeUpgrade(tile.Asset()));
  _facts->Show(facts);
}

void ShowEntityInformationView::ShowRarity(const IBaseEntityAsset& asset) const {
  const engine::RarityType rarity = asset.Rarity();
  const bool isCurse = IsCurse(asset);
  // The new name is made from the current one, so this works again for each following tile:
  // "card.common" becomes "card.epic" and later "card.rare".
  for (const Weak<Image>& image : _rarityImages) image->SetPicture(InColourOf(asset, image->PictureName()));
  for (std::size_t i = 0; i < _rarityGlows.size(); ++i) {
    // The position in the list is compared with the number of the rarity, so the glows have to be
    // in the order of the enum. For a curse all of them are off, and its own glow replaces them.
    ShowPart(_rarityGlows[i], !isCurse && i == static_cast<std::size_t>(rarity));
  }
  ShowPart(_curseGlow, isCurse);
  if (!_rarityText) return;
  // The empty symbol has no rarity worth telling, so the whole badge is hidden for it.
  _rarityText->GetNode().Parent()->SetActive(asset.Id() != _needs->Resources.EmptySymbol().Id());
  _rarityText->SetText(isCurse ? CurseRarity() : EnumLocalization::GetText(rarity));
  _rarityText->SetStyle(InColourOf(asset, _rarityText->Style()));
}

// Shows the groups of the symbol, because descriptions refer to groups. A card also says that a symbol is upgraded,
// unless the symbol has a booster, because by then players know the star for it.
void ShowEntityInformationView::ShowGroups(const EntityUIOptionModel& tile) const {
  if (!_groups) return;
  // Has to happen before the next check, or a locked tile or a curse would keep the chips of the
  // tile before it.
  DestroyAllChildrenNow(*_groups);
  if (tile.IsLocked() || IsCurse(tile.Asset())) return;  // the rarity of a villain says so already
  const auto add = [this](const std::string& word) {
    // The search includes inactive nodes, so the label is found even if the chip's template is
    // switched off.
    _groupChip.Instantiate(*_groups).GetInChildren<Label>(Inactive::Include)->SetText(word);
  };
  // A view without a fact list counts as a card here. With a list, ShowWhatItDoes already adds a
  // fact about the upgrade.
  if (GetModel().ShowInUpgradedState && !_facts && !tile.BoosterId()) add(Upgraded());
  for (const Ref<const EntityGroupAsset>& group : _needs->Resources.GetAllGroups()) {
    if (group->IsAKind() && group->Data().Contains(tile.Asset().Id())) add(group->Name());
  }
}

void ShowEntityInformationView::ShowMarks(const EntityUIOptionModel& tile) const {
  const ShowEntityInformationModel& model = GetModel();
  ShowPart(_isNewArea, model.IsFirstTimeShown);
  ShowPart(_permaItemIndicatorContainer, tile.Asset().EntityType() == engine::EntityType::Relic);
  ShowPart(_showUpgradeEquipmentIndicator, model.CanUpgradeInShop);

  // With two forms, just one of the two buttons is visible, the one that leads to the other form.
  // Without them, both buttons and the indicator are hidden.
  const bool hasTwoForms = model.IsSymbolUpgradeable && !tile.IsLocked();
  ShowPart(_showSymbolUpgradedIndicator, hasTwoForms && model.ShowInUpgradedState);
  if (_enableUpgradedView) _enableUpgradedView->GetNode().SetActive(hasTwoForms && !model.ShowInUpgradedState);
  if (_disableUpgradedView) _disableUpgradedView->GetNode().SetActive(hasTwoForms && model.ShowInUpgradedState);
}

void ShowEntityInformationView::BindButtons() {
  // Handlers are added again for each new model, so they belong in this list and not in one that
  // lasts as long as the view. Otherwise one click would be reported several times.
  DisposalList& bindings = UntilHandleDataDisposable();
  const auto requestsForm = [&](const Weak<Button>& button, bool isUpgraded) {
    if (!button) return;
    // The flag is copied, because the click comes long after this function has returned.
    button->Clicked.Add([this, isUpgraded] { _onShowUpgradedViewRequest.OnNext(isUpgraded); }).AddTo(bindings);
  };
  requestsForm(_enableUpgradedView, true);
  requestsForm(_disableUpgradedView, false);

  const bool asksToConfirm = GetModel().SelectionScreenContextType.has_value();
  ShowPart(_confirmationButtonsArea, asksToConfirm);
  // Closing is possible in every context, while confirming is bound only if the model names a
  // selection screen.
  _cancelClicked.ExecuteWhenAnyButtonClicked(_closeButtons).AddTo(bindings);
  if (asksToConfirm) _onConfirmSelection.ExecuteWhenAnyButtonClicked(_confirmActionButtons).AddTo(bindings);
}

// Null stands for "no booster", which the callers use to hide the badge and the booster's tile.
Ptr<const EntityBoosterAsset> ShowEntityInformationView::BoosterOf(const EntityUIOptionModel& tile) const {
  return tile.BoosterId() ? _needs->Resources.GetBooster(*tile.BoosterId()) : nullptr;
}

void ShowEntityInformationController::Describe(Description<ShowEntityInformationController>& type) {
  type.Base<ControllerOfView>();
}

// Sends a changed copy of the whole model, so that name, texts, chips and buttons all follow the
// new form. It only replaces data and doesn't activate the controller, and nobody waits for the
// task.
void ShowEntityInformationController::ShowInUpgradedState(bool showAsUpgraded) {
  ShowEntityInformationModel model = Data();
  model.ShowInUpgradedState = showAsUpgraded;
  SetData(std::move(model), /*andActivate=*/false).Forget();
}

Task<> ShowEntityInformationController::ActivateInternal() {
  // Closes the circle from the view's buttons back to SetData. The subscription ends with the
  // deactivation, so each activation has to make its own.
  OnShowUpgradedViewRequest()
      .Subscribe([this](bool showAsUpgraded) { ShowInUpgradedState(showAsUpgraded); })
      .AddTo(UntilDeactivated());
  return MonoController::ActivateInternal();
}

}  // namespace client
