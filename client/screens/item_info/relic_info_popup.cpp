#include "client/screens/item_info/relic_info_popup.h"

#include <algorithm>
#include <array>

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/contracts/screens/shop.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/integration/mirrors/visual_resource.h"
#include "client/run/animation/effects_controller.h"
#include "client/screens/item_info/entity_info_popup.h"
#include "client/screens/item_info/next_slot_banner.h"
#include "client/screens/level_up/hero_level_up.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/state/equipment/due_upgrades.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/flights/asks_for.h"
#include "client/ui/information/fact_list.h"
#include "client/ui/ordering/canvas_order.h"
#include "client/ui/relics/relic_tile.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/text/currency.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/terms/failures.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/terms/words.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/rolling_popup.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/extensions/entity_extensions.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/dto/equipment_dto.h"
#include "engine/dto/responses/shop_responses.h"
#include "engine/logic/systems/counter/starting_counter.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using platform::Operation;
using platform::Ptr;
using platform::Ref;
using platform::Task;
namespace Words = ScriptLocalization::Code;

namespace {

// An item that the description names is looked up on top of the popup, and toasts answer its buttons.
constexpr std::array ScenesOnTop = {SceneConsts::HeroLevelUp, SceneConsts::EntityInfoPopup, SceneConsts::Toasts,
                                    SceneConsts::LoadingScreen};

constexpr Term GoesWith{"Picker/Goes With"};

// Those of the run's symbols that the relic works with, as pictures.
std::string CompanyInTheRun(const EquipmentAsset& relic) {
  const Ptr<const SpinContext> run = SpinContext::Current();
  if (!run) return "";
  platform::OrderedSet<std::string> pictures;
  for (const auto& [id, symbol] : run->Symbols()) {
    if (relic.Names(symbol->Asset)) pictures.Add("<#" + symbol->Asset.NonLocalizedName() + ">");
  }
  std::string company;
  for (const std::string& picture : pictures) company += " " + picture;
  return company.empty() ? "" : GoesWith() + company;
}

}  // namespace

void EquipmentItemInfoPopup::Inject(const IEquipmentContext& equipmentContext, IMetaEngineBridge& metaEngineBridge,
                                    PlayerDataController& playerData, ScenesController& scenesController,
                                    IToastProvider& toastProvider, TopBarRequestsQueueController& topBar,
                                    DescriptionParser& parser, const DueUpgrades& dueUpgrades) {
  _equipmentContext = equipmentContext;
  _metaEngineBridge = metaEngineBridge;
  _playerData = playerData;
  _scenesController = scenesController;
  _toastProvider = toastProvider;
  _topBar = topBar;
  _parser = parser;
  _dueUpgrades = dueUpgrades;
}

const EquipmentAsset& EquipmentItemInfoPopup::Asset() const {
  return *platform::As<const EquipmentAsset>(_model.Asset());
}

Ref<const EquipmentInstance> EquipmentItemInfoPopup::Owned(const platform::Guid& id) const {
  const auto* const owned = _equipmentContext->Owned().Find(id);
  return owned ? *owned : nullptr;
}

Task<> EquipmentItemInfoPopup::Show(EntityUIOptionModel model, std::function<void()> use) {
  _showDisposable.DisposeItemsAndClear();
  _isUpgrading = false;
  _model = std::move(model);
  _use = std::move(use);
  _canVisitShop = !AreTabsCovered();  // asked before this covers them itself
  const Task<> shown = _fader->DisplayAsync(/*isForced=*/false, /*forceRefresh=*/true);
  // One that is offered or spoken of is only read about, however far the player's own has come.
  const bool isOnlyRead = Owned(Asset().Id()) && !RelicOf(_model);
  // That may take the whole screen.
  if (isOnlyRead) {
    _topBar->HideAll().AddTo(_showDisposable);
  } else {
    ShowWhatItCosts();
  }
  FollowWhileShown();
  _nextSlot->GetNode().SetActive(!isOnlyRead);
  if (!isOnlyRead) _nextSlot->Show(Asset().Data().HeroType).Forget();
  Sync();
  return shown;
}

void EquipmentItemInfoPopup::ShowWhatItCosts() {
  TopBarItems items{TopBarItemType::Coins, TopBarItemType::Gem};
  if (!Asset().IsGenericItem()) items.insert(TopBarItemType::PlayerLevel);
  _topBar->ShowResourcesOnly(items, SettingsIcon::Shown).AddTo(_showDisposable);
}

void EquipmentItemInfoPopup::FollowWhileShown() {
  _nextSlot->ShopClicked().Subscribe([this] { GoToShop(ShopSectionType::Chests).Forget(); }).AddTo(_showDisposable);

  const auto onRelic = [this](const auto& replaced) {
    if (replaced.Key == Asset().Id()) Sync();
  };
  _equipmentContext->Owned().ObserveReplace().Subscribe(onRelic).AddTo(_showDisposable);
  // An answer brings the relic before its price has gone.
  _playerData->SoftCurrency().Data().Skip(1).Subscribe([this] { Sync(); }).AddTo(_showDisposable);

  const auto onScene = [this](const auto& scene) {
    if (std::ranges::count(ScenesOnTop, scene.Value) == 0) Hide();
  };
  _scenesController->OpenedScenesIndex().ObserveAdd().Subscribe(onScene).AddTo(_showDisposable);
  _scenesController->OpenedScenesIndex().ObserveRemove().Subscribe(onScene).AddTo(_showDisposable);
}

Task<> EquipmentItemInfoPopup::Close() {
  _showDisposable.DisposeItemsAndClear();
  _shownFlorins.Dispose();
  return RollUp(*_fader);
}

void EquipmentItemInfoPopup::Sync() {
  const EquipmentAsset& asset = Asset();
  const Ref<const EquipmentInstance> relic = Owned(asset.Id());
  const Ptr<const EquipmentInstance> tapped = RelicOf(_model);
  // That of a run also has its counter there.
  const bool isAsTapped = relic && tapped && !tapped->HasMetaDataChanged(*relic);
  const EntityUIOptionModel tile{isAsTapped        ? _model.Entity.value()
                                 : relic && tapped ? OptionalEntityInstance(relic)
                                                   : OptionalEntityInstance(asset)};
  _display->SetData(tile, /*andActivate=*/!_display->IsActive()).Forget();
  _nameText->SetText(asset.Name());
  _rarityText->SetText(EnumLocalization::GetTextWithStyle(asset.Rarity(), /*lightBg=*/true));
  const bool hasNextLevel = relic && !IsAtLastLevel(*relic);
  const bool offersUpgrade = hasNextLevel && tapped && _model.AdditionalParams.ShowUpgradeOptionOnInfoShown;
  // Beside the next level's price there is no room for all there is to know.
  if (offersUpgrade) {
    _facts->Show({{.Text = _parser->GetItemDescription(asset.Id(), /*upgradedSymbol=*/false, hasNextLevel)}});
  } else {
    std::vector<Fact> facts = _parser->ExplainItem(asset.Id(), /*upgradedSymbol=*/false, hasNextLevel);
    const std::string company = CompanyInTheRun(asset);
    if (!company.empty()) facts.insert(facts.begin(), {.Text = _parser->ParseDescription(company)});
    _facts->Show(facts);
  }
  // One that is being given can't be upgraded yet, and needs no finding.
  _notOwned->SetActive(!relic && _model.AdditionalParams.ShowUpgradeOptionOnInfoShown);
  // Nobody would do without one of their first.
  const bool knowsThemWell = _playerData->PlayerLevelIndex().Data().Value() + 1 >= _switchFromLevel;
  _inGameArea->SetActive(relic && tapped && tapped->IsInGame() && knowsThemWell);
  if (relic) _activeToggle->SetIsOnWithoutNotify(relic->IsInEffect());
  _useButton->SetActive(_use && relic && relic->IsInEffect());

  SyncLevelUpCost(offersUpgrade ? relic : nullptr);
  SyncWayToNextDue();
  SyncUpgradeCounterDropText(offersUpgrade ? relic : nullptr).Forget();
}

void EquipmentItemInfoPopup::SyncLevelUpCost(Ptr<const EquipmentInstance> relic) {
  _upgradeButton->GetNode().SetActive(static_cast<bool>(relic));
  _upgradeYouHaveText->GetNode().SetActive(relic && !IsUpgradable(*relic));
  if (!relic) return;

  const auto [replicas, coins] = *relic->LevelUpCost();
  // Coins are in the way only once the copies are there.
  const bool hasEnough =
      !IsUpgradable(*relic) || _playerData->CanPay(engine::MetaGameResourceType::SoftCurrency, coins);
  _upgradeCostText->SetText(replicas == 0 && coins == 0
                                ? Words::Free()
                                : GetCurrencyFormatted(coins, VisualResourceType::SoftCurrency, hasEnough));
  // A free one is often the first, when florins are still unheard of.
  _upgradeButton->GetNode().Get<AsksFor>()->SetCurrencies(coins > 0 ? std::vector{ClientRewardType::SoftCurrency}
                                                                    : std::vector<ClientRewardType>());
  _upgradeYouHaveText->SetParams(relic->ReplicasAmount(), replicas);
  // Whoever upgrades one after another taps on, and isn't to end in the shop.
  _upgradeButton->SetInteractable(IsUpgradable(*relic) && (hasEnough || !_isUpgrading));
  _upgradeButton->SetRefusing(!hasEnough);
}

Task<> EquipmentItemInfoPopup::SyncUpgradeCounterDropText(Ptr<const EquipmentInstance> relic) {
  const engine::RelicEntityMetadata& metadata = Asset().Data();
  const auto refill = relic ? GetComponents<engine::SetCounterOnRelicLevelUpComponent>(metadata, false) : nullptr;
  _upgradeCounterDropText->GetNode().SetActive(static_cast<bool>(refill));
  if (!refill) co_return;
  const std::int32_t counter = co_await _metaEngineBridge->GetEntityIntValueProvider(metadata, *refill->CounterValue);
  if (_upgradeCounterDropText) _upgradeCounterDropText->SetParams(counter);
}

Task<> EquipmentItemInfoPopup::ChangeEquipmentState() {
  const auto response = co_await _metaEngineBridge->ChangeEquipmentState(Asset().Id());
  if (IsValidResponse(response->Result)) _playerData->SetNewPlayerData(response->Player);
}

void EquipmentItemInfoPopup::UseRelic() {
  Hide();
  if (const auto use = std::exchange(_use, nullptr)) use();  // once, however often it is tapped while it rolls up
}

Task<> EquipmentItemInfoPopup::GoToShop(ShopSectionType section) {
  co_await Close();
  if (!_canVisitShop) co_return;
  co_await ShowShopAndCloseNavBarScenes(*_scenesController, AnalyticsOffersExposureSourceType::PermaItemUpgrade,
                                        section);
}

void EquipmentItemInfoPopup::OnClickedUpgrade() {
  const Ref<const EquipmentInstance> relic = Owned(Asset().Id());
  if (!relic || !relic->LevelUpCost()) return;
  if (_playerData->CanPay(engine::MetaGameResourceType::SoftCurrency, relic->LevelUpCost()->SoftCurrencyCost)) {
    return TryUpgradeEquipment(relic).Forget();
  }
  _toastProvider->RequestToShowGeneralError(Words::Not_Enough_Tokens(),
                                            Words::You_Dont_Have_Enough_Tokens_To_Upgrade_This_Item());
  if (_canVisitShop && IsShopOpenFor(ShopSectionType::Soft)) GoToShop(ShopSectionType::Soft).Forget();
}

Ref<const EquipmentInstance> EquipmentItemInfoPopup::NextDue() const {
  for (const Ref<const EquipmentInstance>& relic : _dueUpgrades->Now()) {
    if (relic->Asset.Id() != Asset().Id()) return relic;
  }
  return nullptr;
}

void EquipmentItemInfoPopup::SyncWayToNextDue() {
  // After each level, also where another could follow: the price of that mustn't stand where a hasty finger goes on.
  const bool leadsOn = _isUpgrading && NextDue();
  _nextButton->SetActive(leadsOn);
  if (leadsOn) _upgradeButton->GetNode().SetActive(false);
}

void EquipmentItemInfoPopup::OnClickedNext() {
  const Ref<const EquipmentInstance> next = NextDue();
  if (!next) return;
  EntityUIOptionModel model = _model;
  model.Entity = OptionalEntityInstance(next);
  Show(std::move(model)).Forget();
}

Task<> EquipmentItemInfoPopup::TryUpgradeEquipment(Ref<const EquipmentInstance> relic) {
  _isUpgrading = true;
  if (!_shownFlorins) _shownFlorins = HoldShownValues(_playerData->SoftCurrency());
  ++_playingUpgrades;
  if (co_await _dueUpgrades->LevelUp(relic)) co_await ShowUpgradeEffectSequence();
  if (--_playingUpgrades == 0) _shownFlorins.Dispose();
}

Task<> EquipmentItemInfoPopup::ShowUpgradeEffectSequence() {
  if (!_upgradeAnimator || !_upgradeAnimator->IsActiveAndEnabled()) co_return;
  _upgradeAnimator->SetTrigger("PlayUpgradeAnimation");
  if (const Ptr<EffectsController> effects = EffectsController::unsafeInstance()) {
    effects->PlayFx(EffectType::SmallCoinBlast, _upgradeButton->GetNode().Position(), /*ignoreTimescale=*/true, 0.5f)
        .Forget();
  }
  co_await DelaySeconds(_upgradeEffectSeconds, /*ignoreTimeScale=*/true);
}

void EquipmentItemInfoPopup::Describe(platform::Description<EquipmentItemInfoPopup>& type) {
  using Popup = EquipmentItemInfoPopup;
  type.Base<SingletonBase>()
      .Members<&Popup::_fader, &Popup::_display, &Popup::_nameText, &Popup::_rarityText, &Popup::_facts,
               &Popup::_notOwned, &Popup::_upgradeButton, &Popup::_upgradeCostText, &Popup::_nextButton,
               &Popup::_upgradeYouHaveText, &Popup::_upgradeCounterDropText, &Popup::_upgradeAnimator,
               &Popup::_upgradeEffectSeconds, &Popup::_inGameArea, &Popup::_switchFromLevel, &Popup::_activeToggle,
               &Popup::_useButton, &Popup::_nextSlot>()
      .Tagged(Operation::Of<&Popup::Hide>())
      .Tagged(Operation::Of<&Popup::OnClickedUpgrade>())
      .Tagged(Operation::Of<&Popup::OnClickedNext>())
      .Tagged(Operation::Of<&Popup::ChangeEquipmentState>())
      .Tagged(Operation::Of<&Popup::UseRelic>());
}

}  // namespace client
