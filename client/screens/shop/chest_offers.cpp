#include "client/screens/shop/chest_offers.h"

#include "client/contracts/screens/chests.h"
#include "client/contracts/screens/notification_permission.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/screens/shop/shop_screen.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/chests/chest_stock.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/free_chest_controller.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/chests/chest_confirm_popup.h"
#include "client/ui/text/terms/words.h"
#include "client/ui/text/text.h"
#include "engine/config/shop/relic_shop.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/input/button.h"

namespace client {

using platform::Guid;
using platform::Ptr;
using platform::Task;

void ChestsSection::Inject(const ShopContext& shopContext, const FreeChestController& freeChest, AdsManager& ads,
                           TutorialGlobalEvents& tutorialEvents, ScenesController& scenes,
                           INotificationPermission& notificationPermission) {
  _notificationPermission = notificationPermission;
  _shopContext = shopContext;
  _freeChest = freeChest;
  _ads = ads;
  _tutorialEvents = tutorialEvents;
  _scenes = scenes;
}

void ChestsSection::Start() {
  ShopSection::Start();
  _openAll->Clicked.Add([this] { OpenAll().Forget(); }).AddTo(UntilDestroyed());
  _freeChest->FreeChestCooldown().Subscribe([this] { ShowFreeChestCountdown(); }).AddTo(UntilDestroyed());
  _freeChest->RefreshNeeded().Subscribe([this] { ShowFreeChestCountdown(); }).AddTo(UntilDestroyed());
  _shopContext->IsNextGiftFree().Skip(1).Subscribe([this] { Refresh(); }).AddTo(UntilDestroyed());
}

void ChestsSection::Refresh() {
  std::vector<PurchasableChestModel> waiting;
  std::vector<PurchasableChestModel> forSale;
  for (const PurchasableChestModel& chest : GetShopPurchaseableChests())
    (AmountOf(chest.ChestId()) > 0 ? waiting : forSale).push_back(chest);

  const auto& tiles = _shelf->Wares(1 + waiting.size());
  BindFreeChest(*tiles.front());
  for (std::size_t i = 0; i < waiting.size(); ++i) BindChest(*tiles[1 + i], waiting[i]);
  _together = OpenedTogether(waiting);
  _openAll->GetNode().SetActive(_together.size() > 1);
  _openAllLabel->SetParams(_together.size());
  const auto& tilesForSale = _shelfForSale->Wares(forSale.size());
  for (std::size_t i = 0; i < forSale.size(); ++i) BindChest(*tilesForSale[i], forSale[i]);
}

std::vector<Guid> ChestsSection::OpenedTogether(const std::vector<PurchasableChestModel>& waiting) const {
  const Guid basket = _shopContext->FreeChestGuid();
  std::vector<Guid> chests(static_cast<std::size_t>(ChestsDue(*_playerData, *_shopContext, basket)), basket);
  const std::optional<Guid> treasure = ChestsInStock(*_playerData, *_shopContext).Treasure;
  for (const PurchasableChestModel& chest : waiting) {
    const Guid id = chest.ChestId();
    if (id != treasure) chests.insert(chests.end(), static_cast<std::size_t>(AmountOf(id)), id);
  }
  return chests;
}

std::vector<PurchasableChestModel> ChestsSection::GetShopPurchaseableChests() const {
  std::vector<PurchasableChestModel> chests = _shopContext->ShopOrderedPurchasableChestModels();
  for (const auto& [id, amount] : Shop().ChestAmountByType) {
    const Ptr<const RelicChestAsset> given = _resourceProvider->GetRelicChestAsset(id);
    if (amount < 1 || !given || _shopContext->ChestIdToPurchasableChestModels().Contains(id)) continue;
    // It isn't for sale, so it borrows the place of one that is, until it has been opened.
    const auto like = std::ranges::find_if(chests, [&](const PurchasableChestModel& chest) {
      return chest.Price > 0 && AmountOf(chest.ChestId()) == 0 &&
             chest.ChestAsset->FakeClientRarity() == given->FakeClientRarity() && !chest.ChestAsset->IsHeroChest();
    });
    (like == chests.end() ? chests.emplace_back() : *like) = {platform::Ref(&*given)};
  }
  return chests;
}

std::int64_t ChestsSection::AmountOf(const Guid& chest) const {
  const std::int64_t* const amount = Shop().ChestAmountByType.Find(chest);
  return amount ? *amount : 0;
}

void ChestsSection::BindChest(ShopItemUi& tile, const PurchasableChestModel& chest) {
  const std::int64_t owned = AmountOf(chest.ChestId());
  tile.Bind(
      {.Title = chest.ChestAsset->Name(),
       .Sprite = chest.ChestAsset->Icon(),
       .Price = owned > 0 ? platform::TheLocalization().Translate("Shop/Open") : GemPriceText(chest.Price),
       .Owned = owned},
      [this, chest, owned] { return owned > 0 ? Open(chest.ChestId()) : AskAndOpen(chest); },
      [this, chest] { return AskAndOpen(chest); });
}

void ChestsSection::BindFreeChest(ShopItemUi& tile) {
  const PurchasableChestModel chest = _shopContext->ChestIdToPurchasableChestModels().At(_shopContext->FreeChestGuid());
  const std::int64_t owned = AmountOf(chest.ChestId());
  const auto open = [this, chest] {
    _tutorialEvents->OnTutorialButtonClicked();
    return Open(chest.ChestId());
  };
  tile.Bind({.Title = chest.ChestAsset->Name(),
             .Sprite = chest.ChestAsset->Icon(),
             .Price = ScriptLocalization::Code::Free(),
             .Owned = owned,
             // What is still on its way comes on another day, which has a free one.
             .CostsAnAdvert = owned > 0 && !_shopContext->IsNextGiftFree().Value(),
             .CanBeBought = owned > 0},
            open, [this, chest] { return AskAndOpen(chest); });
  tile.GetNode().SetName("freeChest");
  _freeChestTile = tile;
  ShowFreeChestCountdown();
}

void ChestsSection::ShowFreeChestCountdown() const {
  // While there is one to open, nobody needs a clock beside it.
  const bool hasOne = AmountOf(_shopContext->FreeChestGuid()) > 0;
  _freeChestTile->ShowCountdown(hasOne ? std::nullopt : _freeChest->FreeChestCooldown().Value());
}

Task<> ChestsSection::AskAndOpen(PurchasableChestModel chest) {
  if (co_await _chestConfirmation->ShowConfirmPopUp(chest)) co_await Open(chest.ChestId());
}

Task<> ChestsSection::Open(Guid chest) {
  if (std::exchange(_busy, true)) co_return;
  const platform::Hold busy([this] { _busy = false; });
  const bool needsAnAdvert = chest == _shopContext->FreeChestGuid() && !_shopContext->IsNextGiftFree().Value();
  if (needsAnAdvert && !co_await _ads->TryShowAd(AdsManager::RewardedVideoPlacement)) co_return;
  if (IsDestroyed()) co_return;
  PurchasesUI& shop = *GetNode().GetInParent<PurchasesUI>();
  if (!shop.IsInSight(GetNode())) shop.MoveToShopSection(ShopSectionType::Chests).Forget();
  co_await ShowGatchaScene(*_scenes, chest, /*onlyIfHasFree=*/false);
  // Not after the very first, which the tutorial hands out.
  if (needsAnAdvert && !IsDestroyed() && Shop().FreeChestsAmount == 0) {
    co_await _notificationPermission->TryRequest(
        CustomLocalNotificationTriggerType::FirstTimePlayerCollectAllHisHourlyGift);
  }
}

Task<> ChestsSection::OpenAll() {
  if (std::exchange(_busy, true)) co_return;
  const platform::Hold busy([this] { _busy = false; });
  _tutorialEvents->OnTutorialButtonClicked();  // the lesson's basket may be among them
  co_await OpenChestsTogether(*_scenes, _together);
}

void ChestsSection::Describe(platform::Description<ChestsSection>& type) {
  type.Base<ShopSection>()
      .Members<&ChestsSection::_shelf, &ChestsSection::_shelfForSale, &ChestsSection::_openAll,
               &ChestsSection::_openAllLabel>()
      .Member<&ChestsSection::_chestConfirmation>("_chestConfirmation");
}

}  // namespace client
