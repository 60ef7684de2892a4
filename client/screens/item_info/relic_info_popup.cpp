/*
 * Shows a relic with its rarity and facts, and lets the player upgrade it, switch it on or off, or
 * use it in a run. Show stores the model and the callback for using the relic, subscribes to what
 * may change meanwhile, and calls Sync, which draws the popup from the model and the owned relics.
 * Later changes to the relic or the florins call Sync again. The subscriptions of one showing are
 * in _showDisposable, which both Show and Close empty.
 */
#include "client/screens/item_info/relic_info_popup.h"

#include <algorithm>
#include <array>

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/screens/shop.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/item_info/entity_info_popup.h"
#include "client/screens/item_info/next_slot_banner.h"
#include "client/screens/item_info/relic_upgrade.h"
#include "client/screens/level_up/hero_level_up.h"
#include "client/state/bars/top_bar_requests.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/information/fact_list.h"
#include "client/ui/ordering/canvas_order.h"
#include "client/ui/relics/relic_tile.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/text/rarity.h"
#include "client/ui/text/terms/term.h"
#include "client/ui/text/text.h"
#include "client/ui/windows/rolling_popup.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/dto/responses/shop_responses.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using platform::Operation;
using platform::Ptr;
using platform::Ref;
using platform::Task;

namespace {

// These scenes may be above the popup: information on items that the description mentions, and toasts after a tap on
// its buttons.
constexpr std::array ScenesOnTop = {SceneConsts::HeroLevelUp, SceneConsts::EntityInfoPopup, SceneConsts::Toasts,
                                    SceneConsts::LoadingScreen};

constexpr Term NotOwned{"Items/Not Owned"};
constexpr Term UsedAlready{"Items/Used Already"};

}  // namespace

void EquipmentItemInfoPopup::InternalInit() {
  // Subscribed once for the component's whole life, unlike the subscriptions in FollowWhileShown,
  // which are made anew for each showing.
  _upgrade->LacksFlorins
      .Add([this] {
        if (!AreTabsCovered() && IsShopOpen()) GoToShop(ShopSectionType::Soft).Forget();
      })
      .AddTo(UntilDestroyed());
}

// Needs a model whose asset is a relic, so it may be called only after Show has stored one.
const EquipmentAsset& EquipmentItemInfoPopup::Asset() const {
  return *platform::As<const EquipmentAsset>(_model.Asset());
}

// Gives null if the player doesn't own the relic, and the callers use that as the test for owning
// it.
Ref<const EquipmentInstance> EquipmentItemInfoPopup::Owned(const platform::Guid& id) const {
  const auto* const owned = _needs->Equipment.Owned().Find(id);
  return owned ? *owned : nullptr;
}

Task<> EquipmentItemInfoPopup::Show(EntityUIOptionModel model, std::function<void()> use) {
  // The popup may still be open for another relic. Without this, the old subscriptions would stay
  // beside the new ones, and each change would be handled twice.
  _showDisposable.DisposeItemsAndClear();
  _model = std::move(model);
  _use = std::move(use);
  // The task is returned and not awaited, so the popup is filled without waiting for the fade.
  const Task<> shown = _fader->DisplayAsync(/*isForced=*/false, /*forceRefresh=*/true);
  FollowWhileShown();
  _nextSlot->Show(Asset().Data().HeroType, /*canLeave=*/!AreTabsCovered()).Forget();
  Sync();
  return shown;
}

void EquipmentItemInfoPopup::FollowWhileShown() {
  TopBarItems items{TopBarItemType::Coins, TopBarItemType::Gem};
  if (!Asset().IsGenericItem()) items.insert(TopBarItemType::PlayerLevel);
  _needs->TopBar.ShowResourcesOnly(*this, items, SettingsIcon::Shown).AddTo(_showDisposable);

  _nextSlot->ShopClicked().Subscribe([this] { GoToShop(ShopSectionType::Chests).Forget(); }).AddTo(_showDisposable);

  const auto onRelic = [this](const auto& replaced) {
    if (replaced.Key == Asset().Id()) Sync();
  };
  _needs->Equipment.Owned().ObserveReplace().Subscribe(onRelic).AddTo(_showDisposable);
  // Updates when the florins change, because an answer brings the upgraded relic before its price has been taken.
  _needs->PlayerData.SoftCurrency().Data().Skip(1).Subscribe([this] { Sync(); }).AddTo(_showDisposable);

  // A change of scenes hides the popup, unless the scene is in ScenesOnTop. Because removals count
  // too, closing a symbol's card above the popup must be exempt as well, or the popup would vanish
  // with it.
  const auto onScene = [this](const auto& scene) {
    if (std::ranges::count(ScenesOnTop, scene.Value) == 0) Hide();
  };
  _needs->Scenes.OpenedScenesIndex().ObserveAdd().Subscribe(onScene).AddTo(_showDisposable);
  _needs->Scenes.OpenedScenesIndex().ObserveRemove().Subscribe(onScene).AddTo(_showDisposable);
}

Task<> EquipmentItemInfoPopup::Close() {
  // Comes before the rolling up, so that no late change redraws the popup or hides it a second
  // time.
  _showDisposable.DisposeItemsAndClear();
  _upgrade->End();
  return RollUp(*_fader);
}

void EquipmentItemInfoPopup::Sync() {
  const EquipmentAsset& asset = Asset();
  // This is the player's present instance, or null, while tapped is the one that the model was
  // opened with, if any. They can differ, because an upgrade replaces the owned instance but not
  // the model.
  const Ref<const EquipmentInstance> relic = Owned(asset.Id());
  const Ptr<const EquipmentInstance> tapped = RelicOf(_model);
  _display->SetData(Tile(relic), /*andActivate=*/!_display->IsActive()).Forget();
  _roomForCopies->SetActive(relic && tapped);
  _nameText->SetText(asset.Name());
  _rarityTag->SetPicture("tag." + ColourOf(asset));
  _rarityText->SetText(EnumLocalization::GetText(asset.Rarity()));
  _rarityText->SetStyle("heading on-" + ColourOf(asset));
  // If the relic is only a reward, it can't be upgraded yet, and the popup doesn't say how to get it.
  const bool maySell = _model.AdditionalParams.ShowUpgradeOptionOnInfoShown;
  _notOwned->GetNode().SetActive(!relic && maySell);
  // Chests hold no locked relics.
  _notOwned->SetText(_model.IsLocked()
                         ? _needs->Descriptions.ParseDescription(_model.EntityLockedVisualData->LockedReason)
                         : NotOwned());
  // The relic has to be owned, opened as an instance, open to upgrades here and below its last
  // level. The level is checked last, because relic may be null.
  const bool offersUpgrade = relic && tapped && maySell && !IsAtLastLevel(*relic);
  ShowFacts(/*withNextLevel=*/offersUpgrade);
  // Called even without an offer. After an upgrade to the last level, Sync passes null here, so
  // the earlier offer doesn't stay.
  _upgrade->Offer(asset, offersUpgrade ? relic : nullptr);

  _inGameArea->SetActive(relic && tapped && tapped->IsInGame());
  // The toggle just follows the relic's state here. A notification would look like a change made
  // by the player.
  if (relic) _activeToggle->SetIsOnWithoutNotify(relic->IsInEffect());
  // UseRelic empties _use, so a later Sync hides the button.
  _useButton->SetActive(_use && relic && relic->IsInEffect());
}

// Chooses what the tile draws. A relic that isn't owned gives the asset with its lock, if there is
// one, and an owned relic that was opened as an asset gives the asset without a lock. A tapped
// instance is drawn itself until its meta data differ from those of the owned one, as after an
// upgrade. Then the owned one takes its place.
EntityUIOptionModel EquipmentItemInfoPopup::Tile(const Ref<const EquipmentInstance>& relic) const {
  const Ptr<const EquipmentInstance> tapped = RelicOf(_model);
  if (!relic) return {OptionalEntityInstance(Asset()), _model.EntityLockedVisualData};
  if (!tapped) return {OptionalEntityInstance(Asset())};
  // A relic of a run also shows its counter.
  return {tapped->HasMetaDataChanged(*relic) ? OptionalEntityInstance(relic) : _model.Entity.value()};
}

// Shows fewer facts if there is a next level, because its price needs the room.
void EquipmentItemInfoPopup::ShowFacts(bool withNextLevel) const {
  const EquipmentAsset& asset = Asset();
  std::vector<Fact> facts =
      withNextLevel
          ? std::vector{Fact{.Text = _needs->Descriptions.GetItemDescription(asset.Id(), /*upgradedSymbol=*/false,
                                                                             /*showRelicUpgradeNumbers=*/true)}}
          : _needs->Descriptions.ExplainItem(asset.Id(), /*upgradedSymbol=*/false, /*showRelicUpgradeNumbers=*/false);
  // Reads the instance in the model and not the owned one, because the counter belongs to the run.
  if (const Ptr<const EquipmentInstance> relic = RelicOf(_model); relic && relic->IsInGame()) {
    // A counter of 0 adds no line, while a counter of 2 adds UsedAlready(2) below the other facts.
    if (engine::CanBeManuallyActivated(asset.Data()) && relic->Counter > 0)
      facts.push_back({.Text = UsedAlready(relic->Counter)});
  }
  _facts->Show(facts);
}

// Doesn't call Sync itself. The popup follows through its subscription when the owned relic is
// replaced.
Task<> EquipmentItemInfoPopup::ChangeEquipmentState() {
  const auto response = co_await _needs->MetaBridge.ChangeEquipmentState(Asset().Id());
  ApplyPlayer(*response, _needs->PlayerData);
}

void EquipmentItemInfoPopup::UseRelic() {
  Hide();
  if (const auto use = std::exchange(_use, nullptr))
    use();  // only once, even if the player taps again while the popup closes
}

Task<> EquipmentItemInfoPopup::GoToShop(ShopSectionType section) {
  // Waits until the popup has rolled up. Close has also ended the subscriptions by then, so the
  // shop's scene doesn't set off another Hide.
  co_await Close();
  co_await ShowShopAndCloseNavBarScenes(_needs->Scenes, AnalyticsOffersExposureSourceType::PermaItemUpgrade, section);
}

void EquipmentItemInfoPopup::Describe(platform::Description<EquipmentItemInfoPopup>& type) {
  using Popup = EquipmentItemInfoPopup;
  type.Base<SingletonBase>()
      .Members<&Popup::_fader, &Popup::_display, &Popup::_roomForCopies, &Popup::_nameText, &Popup::_rarityTag,
               &Popup::_rarityText, &Popup::_facts, &Popup::_notOwned, &Popup::_upgrade, &Popup::_inGameArea,
               &Popup::_activeToggle, &Popup::_useButton, &Popup::_nextSlot>()
      .Tagged(Operation::Of<&Popup::Hide>())
      .Tagged(Operation::Of<&Popup::ChangeEquipmentState>())
      .Tagged(Operation::Of<&Popup::UseRelic>());
}

}  // namespace client
