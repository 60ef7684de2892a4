/*
 * Opens chests from the player's stock or for gems and turns the response into the model that the
 * screens show. Both public ways check first whether the chest can be had, then meet in Open,
 * which sends the request, applies the new player data and fills the model. A null opening means
 * that there is nothing to show, whether the chest was refused, the response was invalid or it
 * held no rewards. What the model needs from before the opening must be read before the request.
 */
#include "client/screens/chests/purchase_chest_handler.h"

#include <fmt/format.h>

#include "client/analytics/events/offers_exposure.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/contracts/screens/shop.h"
#include "client/events/event_bus.h"
#include "client/events/game_events.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/visual_resource.h"
#include "client/state/chests/chest_stock.h"
#include "client/state/chests/gacha_level.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/iap_manager.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/ui/text/terms/term.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/shop/relic_chest.h"
#include "engine/dto/responses/shop_responses.h"
#include "engine/model/notifications/equipment.h"

namespace client {

using namespace platform;
using Opening = PurchaseChestHandler::Opening;

namespace {

// A step of the lesson about relics, which follows when its chest has been opened.
constexpr int ShowSpecialSummaryStep = 10;

// Returns the id from the first matching notification. Its presence is what marks an opening as
// the player's first.
std::optional<Guid> GetFtueDiscountedPermaItemId(const engine::IResponse& response) {
  for (const auto& notification : response.Notifications().Items()) {
    if (const auto first = notification.As<engine::FirstPermaItemChestOpened>()) return first->FreePermaItemUpgradeGuid;
  }
  return std::nullopt;
}

}  // namespace

PurchaseChestHandler::PurchaseChestHandler(const Needs& needs) : _needs(needs) {}

// Read anew at each call, because the balance can change during the waits.
std::int64_t PurchaseChestHandler::Gems() const { return _needs.PlayerData.HardCurrency().Data().Value(); }

Task<Opening> PurchaseChestHandler::TryPurchaseChest(const RelicChestAsset& chest, bool onlyIfHasFree,
                                                     bool isHeroUnlockedGiftChest) {
  const bool isOwned = ChestsInStock(_needs.PlayerData, chest.Id()) > 0;
  // onlyIfHasFree is tested before CanBuy, so such a request is refused without a message about
  // gems.
  if (!isOwned && (onlyIfHasFree || !CanBuy(chest))) co_return nullptr;
  // A price of 0 makes Open use the stock. The offer is looked up only if the chest isn't owned,
  // and then CanBuy has already found it.
  const Opening opening =
      co_await Open(chest, isOwned ? 0 : _needs.Shop.ChestIdToPurchasableChestModels().At(chest.Id()).Price);
  if (!opening) co_return nullptr;

  if (opening->FirstTimeOpenFreeUpgradePermaItemId) {
    _needs.TutorialEvents.OnFirstTimeChestOpened();
    opening->Rewards = Aggregate(opening->Rewards);
  }
  // Makes HasAnotherChestToOpen false, so the end sequence doesn't offer another one from the
  // stock.
  if (onlyIfHasFree) opening->AmountOfSameChestType = 0;
  // Set only on this path. Openings from TryPurchaseDiscountedChest keep false for both flags.
  opening->IsExitForced = IsTutorialsChest(chest.Id());
  opening->ShowPlayNewHero = isHeroUnlockedGiftChest;
  co_return opening;
}

// Does more than answer: a lack of gems shows a message and, if the shop is loaded, leads the
// player to its gems.
bool PurchaseChestHandler::CanBuy(const RelicChestAsset& chest) {
  if (chest.Id() == _needs.Shop.FreeChestGuid()) return false;
  const auto offer = _needs.Shop.ChestIdToPurchasableChestModels().Find(chest.Id());
  // Logged and not shown to the player, as being asked for a chest without an offer is unexpected.
  if (!offer) {
    CrashlyticsBridge::LogException(fmt::format("Attempted to purchase a chest that is not purchasable {} {}",
                                                chest.Id().ToString(), chest.NonLocalizedName()));
    return false;
  }
  if (Gems() >= offer->Price) return true;
  _needs.Toasts.RequestToShowGeneralError(Term{"Code/Not Enough Gems"}(), "");
  if (_needs.Scenes.GetLoadedSceneController(SceneConsts::Shop)) {
    ShowShopAndCloseNavBarScenes(_needs.Scenes, AnalyticsOffersExposureSourceType::StoreTab, ShopSectionType::Gems)
        .Forget();
  }
  return false;
}

bool PurchaseChestHandler::IsTutorialsChest(const Guid& chestId) const {
  // At this step the id isn't compared, so any chest counts as the tutorial's.
  const auto step = _needs.Tutorial.TutorialFeatureState().At(TutorialFeatureType::ShowPermaItems);
  return step == ShowSpecialSummaryStep || _needs.Tutorial.TutorialFailRunChestId == chestId;
}

Task<Opening> PurchaseChestHandler::TryPurchaseDiscountedChest(Opening previous, Exposure exposure) {
  const std::optional<std::int32_t> price = previous->NextPrice;
  if (!price || !co_await SeeToGems(*price, std::move(exposure))) co_return nullptr;
  co_return co_await Open(*previous->ChestData, *price);
}

Task<bool> PurchaseChestHandler::SeeToGems(std::int32_t price, Exposure exposure) {
  // Enough gems: the exposure is reported as bought without an in-app purchase. Otherwise it is
  // handed on to the store.
  if (Gems() >= price) {
    if (exposure) exposure->Bought(/*usingIAP=*/false);
    co_return true;
  }
  if (!_needs.Internet.HasInternetConnection().Value()) {
    _needs.Toasts.RequestToShowGeneralError(Term{"Code/Error"}(), Term{"Code/No Internet Connection"}());
    co_return false;
  }
  // The balance is read again after the purchase, since success alone doesn't prove that it
  // suffices. With 120 gems and a price of 300, at least 180 must have arrived.
  co_return co_await _needs.Store.PurchaseClosestMissingAmountOfGems(Gems(), price, std::move(exposure)) &&
      Gems() >= price;
}

// If the price is 0, opens a chest that the player owns.
Task<Opening> PurchaseChestHandler::Open(const RelicChestAsset& chest, std::int32_t price) {
  const auto opening = Make<GatchaOpenModel>();
  // The slot and its relic count are taken before the request, because Apply replaces the player
  // data and the old progress would be lost.
  opening->NextRelicSlot = _needs.Slots.TryGetNextRelicSlotMetaDataToUnlockFromAllHeros(chest.IsHeroChest());
  if (const auto& [slot, hero] = opening->NextRelicSlot; slot) {
    opening->PreRelicAmount = _needs.Slots.GetOwnedAmountOfRelics(*slot, hero);
  }
  const auto offer = _needs.Shop.ChestIdToPurchasableChestModels().Find(chest.Id());
  const auto gemsBefore = static_cast<std::int32_t>(Gems());

  Ref<engine::OpenEquipmentChestResponse> response;
  if (price == 0) {
    response = co_await _needs.MetaBridge.OpenEquipmentChest(chest.Id());
    // After a chest from the stock, the next one costs the shop's regular price. After a bought
    // one, the response names the price.
    if (offer) opening->NextPrice = offer->Price;
  } else {
    const auto purchase = co_await _needs.MetaBridge.BuyEquipmentChest(chest.Id(), price);
    opening->NextPrice = purchase->NextPrice;
    response = purchase;
  }
  // Leaves before anything is applied, so an invalid response changes neither the player data nor
  // the counters.
  if (!IsValidResponse(response->Result)) co_return nullptr;

  EventBus::Raise(ChestPurchasedEvent{{}, chest, price, gemsBefore, response->Rewards});
  Apply(*response, *opening);
  opening->ChestData = chest;
  opening->OriginalPrice = price;
  opening->FirstTimeOpenFreeUpgradePermaItemId = GetFtueDiscountedPermaItemId(*response);
  opening->Rewards = ToClientRewards(response->Rewards, _needs.Resources);
  // Counted after Apply, so the chest just opened is no longer included.
  opening->AmountOfSameChestType = ChestsInStock(_needs.PlayerData, chest.Id());
  opening->IsFreeChest = chest.Id() == _needs.Shop.FreeChestGuid();
  opening->IsPurchasable = static_cast<bool>(offer);
  // The new player data stays applied, although there is nothing to reveal.
  if (opening->Rewards.empty()) co_return nullptr;
  co_return opening;
}

void PurchaseChestHandler::Apply(const engine::OpenEquipmentChestResponse& response, GatchaOpenModel& opening) {
  // Both holds must be taken before the new data is set. Otherwise the counters would jump to the
  // new values before the player has seen the rewards.
  opening.Coins = HoldShownValues(_needs.PlayerData.SoftCurrency());
  opening.ChestExperience = HoldShownValues(_needs.GachaLevel.GachaLevelIndex(), _needs.GachaLevel.GachaExperience());
  _needs.PlayerData.SetNewPlayerData(response.Player, response.GameDto);
}

}  // namespace client
