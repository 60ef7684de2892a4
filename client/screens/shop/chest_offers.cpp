/*
 * Fills the shop's chest shelf and opens the chests. Refresh puts the free chest on the first tile
 * and the others behind it. A tap leads to Open, directly for an owned chest or else through the
 * confirmation popup. Open swaps in the tutorial's chest, asks for an advert if the free chest
 * needs one, and starts the opening scene. The countdown and the tutorial use the tiles that
 * Refresh has stored, so Refresh must have run before them.
 */
#include "client/screens/shop/chest_offers.h"

#include "client/contracts/screens/chests.h"
#include "client/contracts/screens/notification_permission.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/screens/shop/shop_screen.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/free_chest_controller.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/chests/chest_confirm_popup.h"
#include "client/ui/text/terms/words.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/shop/relic_shop.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"

namespace client {

using platform::Guid;
using platform::Ptr;
using platform::Task;

void ChestsSection::Start() {
  ShopSection::Start();
  _needs->FreeChest.FreeChestCooldown().Subscribe([this] { ShowFreeChestCountdown(); }).AddTo(UntilDestroyed());
  _needs->FreeChest.RefreshNeeded().Subscribe([this] { ShowFreeChestCountdown(); }).AddTo(UntilDestroyed());
  // Skip(1) passes over the first value, so only later ones rebuild the shelf. The advert mark on
  // the free tile depends on this flag.
  _needs->Shop.IsFirstTimeOpeningRvGift().Skip(1).Subscribe([this] { Refresh(); }).AddTo(UntilDestroyed());
}

void ChestsSection::Refresh() {
  const std::vector<PurchasableChestModel> chests = GetShopPurchaseableChests();
  // Three chests need four tiles: the free chest takes tiles[0], and chests[0] goes to tiles[1].
  const auto& tiles = _shelf->Wares(1 + chests.size());
  BindFreeChest(*tiles.front());
  // Cleared first, as the tutorial's chest may have left the list. BindChest sets it again only
  // when it meets that chest.
  _firstChestTile = nullptr;
  for (std::size_t i = 0; i < chests.size(); ++i) BindChest(*tiles[1 + i], chests[i]);
}

std::vector<PurchasableChestModel> ChestsSection::GetShopPurchaseableChests() const {
  std::vector<PurchasableChestModel> chests = _needs->Shop.ShopOrderedPurchasableChestModels();
  for (const auto& [id, amount] : Shop().ChestAmountByType) {
    const Ptr<const RelicChestAsset> given = _needs->Resources.GetRelicChestAsset(id);
    // Skips used-up entries, ids without an asset, and chests that the shop lists anyway and that
    // would otherwise appear twice.
    if (amount < 1 || !given || _needs->Shop.ChestIdToPurchasableChestModels().Contains(id)) continue;
    // A chest that the shop doesn't sell replaces a similar one until the player has opened it. Without a similar one,
    // it comes first, where the player sees it.
    const auto like = std::ranges::find_if(chests, [&](const PurchasableChestModel& chest) {
      // A chest placed by an earlier pass is owned, so the test on AmountOf keeps a later one from
      // overwriting it.
      return chest.Price > 0 && AmountOf(chest.ChestId()) == 0 &&
             chest.ChestAsset->FakeClientRarity() == given->FakeClientRarity() &&
             chest.ChestAsset->IsHeroChest() == given->IsHeroChest();
    });
    *(like == chests.end() ? chests.insert(chests.begin(), PurchasableChestModel()) : like) = {platform::Ref(&*given)};
  }
  return chests;
}

std::int64_t ChestsSection::AmountOf(const Guid& chest) const {
  const std::int64_t* const amount = Shop().ChestAmountByType.Find(chest);
  return amount ? *amount : 0;
}

void ChestsSection::BindChest(ShopItemUi& tile, const PurchasableChestModel& chest) {
  const std::int64_t owned = AmountOf(chest.ChestId());
  if (chest.ChestId() == Shop().Metadata->RelicChestFtueConfig.FtueChestId) _firstChestTile = tile;
  // With owned = 2 the button says Open and the first handler opens a chest without asking, while
  // the second still asks. With owned = 0 the button shows the gem price and both handlers ask.
  tile.Bind(
      {.Title = chest.ChestAsset->Name(),
       .Sprite = chest.ChestAsset->Icon(),
       .Price = owned > 0 ? platform::TheLocalization().Translate("Shop/Open") : GemPriceText(chest.Price),
       .Owned = owned},
      [this, chest, owned] { return owned > 0 ? OpenOwned(chest.ChestId()) : AskAndOpen(chest); },
      [this, chest] { return AskAndOpen(chest); });
}

void ChestsSection::BindFreeChest(ShopItemUi& tile) {
  const PurchasableChestModel chest = _needs->Shop.ChestIdToPurchasableChestModels().At(_needs->Shop.FreeChestGuid());
  const std::int64_t owned = AmountOf(chest.ChestId());
  const auto ask = [this, chest] {
    const Task<> asked = AskAndOpen(chest);
    _needs->TutorialEvents.OnTutorialButtonClicked();
    return asked;
  };
  tile.Bind({.Title = chest.ChestAsset->Name(),
             .Sprite = chest.ChestAsset->Icon(),
             .Price = ScriptLocalization::Code::Free(),
             .Owned = owned,
             .CostsAnAdvert = !_needs->Shop.IsFirstTimeOpeningRvGift().Value() &&
                              !_needs->Ads.IsFreeAd(AdsManager::RewardedVideoPlacement),
             .CanBeBought = owned > 0},
            ask, ask);
  tile.GetNode().SetName("freeChest");
  _freeChestTile = tile;
  ShowFreeChestCountdown();
}

void ChestsSection::ShowFreeChestCountdown() const {
  // A full stock has no countdown. If MaxStockAmount is 2, owning 2 clears it, and owning 1 shows
  // the time left.
  const bool isFull = AmountOf(_needs->Shop.FreeChestGuid()) >= Shop().Metadata->FreeRelicChestConfig.MaxStockAmount;
  _freeChestTile->ShowCountdown(isFull ? std::nullopt : _needs->FreeChest.FreeChestCooldown().Value());
}

// Takes the chest by value, because the coroutine waits for the popup and a reference might not
// last that long.
Task<> ChestsSection::AskAndOpen(PurchasableChestModel chest) {
  if (co_await _chestConfirmation->ShowConfirmPopUp(chest)) co_await Open(chest.ChestId());
}

Task<> ChestsSection::OpenOwned(Guid chest) {
  // Read before Open, so that it tells the tutorial's step at the moment of the tap.
  const bool isAwaited = IsAwaitedByTheLesson();
  const Task<> opened = Open(chest);
  if (isAwaited) _needs->TutorialEvents.OnTutorialButtonClicked();
  return opened;
}

Task<> ChestsSection::Open(Guid chest) {
  // A second tap does nothing while a chest is being opened. The Hold frees _busy at the end of
  // the coroutine, also after an early return.
  if (std::exchange(_busy, true)) co_return;
  const platform::Hold busy([this] { _busy = false; });
  // Has to come before isFree: a tap on the free tile may turn into the tutorial's chest, and if
  // that is another chest, no advert is due.
  chest = ChestOfTheLesson(chest);
  const bool isFree = chest == _needs->Shop.FreeChestGuid();
  if (isFree) {
    const bool needsAnAdvert = !_needs->Shop.IsFirstTimeOpeningRvGift().Value();
    if (needsAnAdvert && !co_await _needs->Ads.TryShowAd(AdsManager::RewardedVideoPlacement)) co_return;
    if (IsDestroyed()) co_return;
    _needs->TutorialEvents.OnClaimRvGift();
  }
  PurchasesUI& shop = *GetNode().GetInParent<PurchasesUI>();
  // The scroll isn't awaited, so the scene starts meanwhile.
  if (!shop.IsInSight(GetNode())) shop.MoveToShopSection(ShopSectionType::Chests).Forget();
  co_await ShowGatchaScene(_needs->Scenes, chest, /*onlyIfHasFree=*/false);
  // Read after the scene, so the request comes only when no free chest is left.
  if (isFree && !IsDestroyed() && Shop().FreeChestsAmount == 0) {
    co_await _needs->Permission.TryRequest(CustomLocalNotificationTriggerType::FirstTimePlayerCollectAllHisHourlyGift);
  }
}

platform::Node& ChestsSection::TileOfTheLesson() const {
  return (_firstChestTile ? _firstChestTile : _freeChestTile)->GetNode();
}

bool ChestsSection::IsAwaitedByTheLesson() const {
  constexpr int ShowFingerOnChestStep = 30;
  return _needs->Tutorial.TutorialFeatureState().At(TutorialFeatureType::ShowChest) == ShowFingerOnChestStep;
}

// During the lesson about chests, any tapped tile opens the player's first chest.
Guid ChestsSection::ChestOfTheLesson(const Guid& tapped) const {
  if (!IsAwaitedByTheLesson()) return tapped;
  const Guid first = Shop().Metadata->RelicChestFtueConfig.FtueChestId;
  if (AmountOf(first) > 0) return first;
  // The tutorial waits for a tap, but the player doesn't own its chest. The tapped one is opened
  // instead.
  CrashlyticsBridge::LogException("FTUE chest not found in inventory");
  return tapped;
}

void ChestsSection::Describe(platform::Description<ChestsSection>& type) {
  type.Base<ShopSection>().Members<&ChestsSection::_shelf>().Member<&ChestsSection::_chestConfirmation>(
      "_chestConfirmation");
}

}  // namespace client
