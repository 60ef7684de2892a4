#include "client/screens/chests/purchase_chest_handler.h"

#include <fmt/format.h>

#include <algorithm>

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

// Of the lesson about relics: its chest has been opened.
constexpr int ShowSpecialSummaryStep = 10;

std::optional<Guid> GetFtueDiscountedPermaItemId(const engine::IResponse& response) {
  for (const auto& notification : response.Notifications().Items()) {
    if (const auto first = notification.As<engine::FirstPermaItemChestOpened>()) return first->FreePermaItemUpgradeGuid;
  }
  return std::nullopt;
}

}  // namespace

PurchaseChestHandler::PurchaseChestHandler(const VarnholdResourceProvider& resourceProvider,
                                           IMetaEngineBridge& engineBridge, PlayerDataController& playerData,
                                           TutorialGlobalEvents& tutorialEvents, const TutorialGlobalData& tutorialData,
                                           GachaLevelContext& gachaLevelContext, const HasInternetCached& hasInternet,
                                           const RelicMetaContext& relicMetaContext, const ShopContext& shopContext,
                                           IAPManager& store, IToastProvider& toastProvider, ScenesController& scenes)
    : _resourceProvider(resourceProvider),
      _engineBridge(engineBridge),
      _playerData(playerData),
      _tutorialGlobalEvents(tutorialEvents),
      _tutorialGlobalData(tutorialData),
      _gachaLevelContext(gachaLevelContext),
      _hasInternetCached(hasInternet),
      _relicMetaContext(relicMetaContext),
      _shopContext(shopContext),
      _store(store),
      _toastProvider(toastProvider),
      _scenesController(scenes) {}

std::int64_t PurchaseChestHandler::Gems() const { return _playerData.HardCurrency().Data().Value(); }

Task<Opening> PurchaseChestHandler::TryPurchaseChest(const RelicChestAsset& chest, bool onlyIfHasFree,
                                                     bool isHeroUnlockedGiftChest) {
  const bool isOwned = ChestsInStock(_playerData, chest.Id()) > 0;
  if (!isOwned && (onlyIfHasFree || !CanBuy(chest))) co_return nullptr;
  const Opening opening =
      co_await Open(chest, isOwned ? 0 : _shopContext.ChestIdToPurchasableChestModels().At(chest.Id()).Price);
  if (!opening) co_return nullptr;

  if (opening->FirstTimeOpenFreeUpgradePermaItemId) {
    _tutorialGlobalEvents.OnFirstTimeChestOpened();
    opening->Rewards = Aggregate(opening->Rewards);
  }
  if (onlyIfHasFree) opening->AmountInStock = opening->AmountAtOnce = opening->AmountOfSameChestType = 0;
  opening->IsExitForced = IsTutorialsChest(chest.Id());
  if (isOwned && !onlyIfHasFree && !opening->IsExitForced) co_await OpenOthersLikeIt(*opening);
  opening->ShowPlayNewHero = isHeroUnlockedGiftChest;
  co_return opening;
}

Task<> PurchaseChestHandler::OpenOthersLikeIt(GatchaOpenModel& opening) {
  for (std::int64_t left = ChestsDue(_playerData, _shopContext, opening.ChestData->Id()); left > 0; --left) {
    const Opening another = co_await Open(*opening.ChestData, /*price=*/0);
    if (!another) break;
    ++opening.Chests;
    std::ranges::copy(another->Rewards, std::back_inserter(opening.Rewards));
  }
  if (opening.Chests == 1) co_return;
  opening.Rewards = SortedByWorth(opening.Rewards, _resourceProvider);
  LookForMore(opening);
}

Task<Opening> PurchaseChestHandler::OpenEach(std::vector<Guid> chests) {
  Opening all;
  for (const Guid& chest : chests) {
    const Opening opening = co_await TryPurchaseChest(*_resourceProvider.GetRelicChestAsset(chest),
                                                      /*onlyIfHasFree=*/true, /*isHeroUnlockedGiftChest=*/false);
    if (!opening) break;
    if (!all) {
      all = opening;
      continue;
    }
    ++all->Chests;
    all->ChestData = opening->ChestData;
    all->Rewards.insert(all->Rewards.end(), opening->Rewards.begin(), opening->Rewards.end());
  }
  co_return all;
}

Task<Opening> PurchaseChestHandler::OpenAllInStock() {
  const ChestStock stock = ChestsInStock(_playerData, _shopContext);
  return OpenTogether({stock.Chests.begin(), stock.Chests.begin() + stock.AmountAtOnce});
}

Task<Opening> PurchaseChestHandler::OpenTogether(std::vector<Guid> chests, Gifts gifts, std::string title) {
  const std::optional<Guid> treasure = ChestsInStock(_playerData, _shopContext).Treasure;
  const Opening all = co_await OpenEach(std::move(chests));
  if (!all) co_return nullptr;
  all->Title = std::move(title);
  all->IsTreasure = all->ChestData->Id() == treasure;
  DisposalList untilSeen;
  const ClientRewards given = gifts ? co_await gifts(untilSeen) : ClientRewards();
  untilSeen.Add(std::move(all->Coins));
  all->Coins = std::move(untilSeen).AsSubscription();
  all->IsHandedOver = static_cast<bool>(gifts);
  const auto relic = std::ranges::find_if(given, [](const ClientRewardData& gift) { return gift.TypeId.has_value(); });
  all->HasGifts = relic != given.end();
  if (all->Chests > 1 || gifts) {
    ClientRewards& rewards = all->Rewards;
    rewards.insert(rewards.end(), given.begin(), given.end());
    rewards = SortedByWorth(rewards, _resourceProvider);
    if (all->HasGifts) {
      const auto first = std::ranges::find(rewards, relic->TypeId, &ClientRewardData::TypeId);
      std::rotate(rewards.begin(), first, first + 1);
    }
  }
  if (!gifts) OfferStock(*all);
  co_return all;
}

bool PurchaseChestHandler::CanBuy(const RelicChestAsset& chest) {
  if (chest.Id() == _shopContext.FreeChestGuid()) return false;
  const auto offer = _shopContext.ChestIdToPurchasableChestModels().Find(chest.Id());
  if (!offer) {
    CrashlyticsBridge::LogException(fmt::format("Attempted to purchase a chest that is not purchasable {} {}",
                                                chest.Id().ToString(), chest.NonLocalizedName()));
    return false;
  }
  if (Gems() >= offer->Price) return true;
  _toastProvider.RequestToShowGeneralError(Term{"Code/Not Enough Gems"}(), "");
  if (_scenesController.GetLoadedSceneController(SceneConsts::Shop)) {
    ShowShopAndCloseNavBarScenes(_scenesController, AnalyticsOffersExposureSourceType::StoreTab, ShopSectionType::Gems)
        .Forget();
  }
  return false;
}

bool PurchaseChestHandler::IsTutorialsChest(const Guid& chestId) const {
  const auto step = _tutorialGlobalData.TutorialFeatureState().At(TutorialFeatureType::ShowPermaItems);
  return step == ShowSpecialSummaryStep || _tutorialGlobalData.TutorialFailRunChestId == chestId;
}

Task<Opening> PurchaseChestHandler::TryPurchaseDiscountedChest(Opening previous, Exposure exposure) {
  const std::optional<std::int32_t> price = previous->NextPrice;
  if (!price || !co_await SeeToGems(*price, std::move(exposure))) co_return nullptr;
  co_return co_await Open(*previous->ChestData, *price);
}

Task<bool> PurchaseChestHandler::SeeToGems(std::int32_t price, Exposure exposure) {
  if (Gems() >= price) {
    if (exposure) exposure->Bought(/*usingIAP=*/false);
    co_return true;
  }
  if (!_hasInternetCached.HasInternetConnection().Value()) {
    _toastProvider.RequestToShowGeneralError(Term{"Code/Error"}(), Term{"Code/No Internet Connection"}());
    co_return false;
  }
  co_return co_await _store.PurchaseClosestMissingAmountOfGems(Gems(), price, std::move(exposure)) && Gems() >= price;
}

// For nothing, it is one of the stock.
Task<Opening> PurchaseChestHandler::Open(const RelicChestAsset& chest, std::int32_t price) {
  const auto opening = Make<GatchaOpenModel>();
  opening->NextRelicSlot = _relicMetaContext.TryGetNextRelicSlotMetaDataToUnlockFromAllHeros(chest.IsHeroChest());
  if (const auto& [slot, hero] = opening->NextRelicSlot; slot) {
    opening->PreRelicAmount = _relicMetaContext.GetOwnedAmountOfRelics(*slot, hero);
  }
  const auto offer = _shopContext.ChestIdToPurchasableChestModels().Find(chest.Id());
  const auto gemsBefore = static_cast<std::int32_t>(Gems());

  Ref<engine::OpenEquipmentChestResponse> response;
  if (price == 0) {
    response = co_await _engineBridge.OpenEquipmentChest(chest.Id());
    if (offer) opening->NextPrice = offer->Price;
  } else {
    const auto purchase = co_await _engineBridge.BuyEquipmentChest(chest.Id(), price);
    opening->NextPrice = purchase->NextPrice;
    response = purchase;
  }
  if (!IsValidResponse(response->Result)) co_return nullptr;

  EventBus::Raise(ChestPurchasedEvent{{}, chest, price, gemsBefore, response->Rewards});
  Apply(*response, *opening);
  opening->ChestData = chest;
  opening->OriginalPrice = price;
  opening->FirstTimeOpenFreeUpgradePermaItemId = GetFtueDiscountedPermaItemId(*response);
  opening->Rewards = ToClientRewards(response->Rewards, _resourceProvider);
  opening->IsFreeChest = chest.Id() == _shopContext.FreeChestGuid();
  if (opening->IsFreeChest) _tutorialGlobalEvents.OnClaimRvGift();
  LookForMore(*opening);
  opening->IsPurchasable = static_cast<bool>(offer);
  if (opening->Rewards.empty()) co_return nullptr;
  co_return opening;
}

void PurchaseChestHandler::LookForMore(GatchaOpenModel& opening) const {
  opening.CanPayNext = opening.NextPrice && Gems() >= *opening.NextPrice;
  opening.AmountOfSameChestType = ChestsInStock(_playerData, opening.ChestData->Id());
  OfferStock(opening);
}

void PurchaseChestHandler::OfferStock(GatchaOpenModel& opening) const {
  const ChestStock stock = ChestsInStock(_playerData, _shopContext);
  opening.AmountInStock = stock.Amount;
  opening.AmountAtOnce = stock.AmountAtOnce;
  if (!stock.Chests.empty()) opening.NextInStock = _resourceProvider.GetRelicChestAsset(stock.Chests.front());
}

void PurchaseChestHandler::Apply(const engine::OpenEquipmentChestResponse& response, GatchaOpenModel& opening) {
  opening.Coins = HoldShownValues(_playerData.SoftCurrency());
  opening.ChestExperience = HoldShownValues(_gachaLevelContext.GachaLevelIndex(), _gachaLevelContext.GachaExperience());
  if (response.GameDto) {
    _playerData.SetNewPlayerData(response.Player, response.GameDto);
  } else {
    _playerData.SetNewPlayerData(response.Player);
  }
}

}  // namespace client
