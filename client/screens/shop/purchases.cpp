/*
 * Carries out the shop's purchases one at a time. Each one first takes a turn, then makes its
 * checks or shows its advert, sends the request and applies the player data from the answer.
 * Analytics follow only after success, so a failed step leaves no report. The turn is a local of
 * the coroutine and therefore lasts through all its waits.
 */
#include "client/screens/shop/purchases.h"

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/progression.h"
#include "client/analytics/events/purchases.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/notices.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/chests/shop_packs.h"
#include "client/state/store/iap_manager.h"
#include "engine/dto/responses/account_responses.h"
#include "engine/dto/responses/shop_responses.h"
#include "engine/model/requests/shop_requests.h"

namespace client {

using platform::Hold;
using platform::Task;

ShopPurchases::ShopPurchases(const Needs& needs) : _needs(needs) {}

Task<bool> ShopPurchases::BuyGemPack(engine::PremiumShopBundleDTO pack, Exposure exposure) {
  const auto turn = TakeTurn();
  if (!turn) co_return false;
  // The store's result is empty if the purchase has failed. The pack must have an IapId, or
  // value() throws.
  co_return (co_await _needs.Store.Purchase(pack.IapId.value(), exposure)).has_value();
}

Task<bool> ShopPurchases::BuySoftCurrencyPack(engine::PremiumShopBundleDTO pack) {
  const auto turn = TakeTurn();
  if (!turn) co_return false;
  if (Gems() < pack.Price) {
    _needs.Toasts.RequestToShowNotEnoughGems();
    co_return false;
  }
  // Filled in before the request, because the answer changes the balances. With 500 gems and a
  // price of 80, it reports a balance of 500 and a cost of 80.
  const BuyCoinsAnalyticsEvent report{
      .CoinBalance = static_cast<std::int32_t>(_needs.PlayerData.SoftCurrency().Data().Value()),
      .GemBalance = Gems(),
      .CoinAmount = static_cast<std::int32_t>(TotalAmountOf(pack)),
      .GemCost = pack.Price};
  if (!ApplyPlayer(*co_await _needs.MetaBridge.BuyPremiumBundleWithHardCurrency({{pack.Id}}), _needs.PlayerData))
    co_return false;
  _needs.Analytics.Send(report);
  co_return true;
}

Task<bool> ShopPurchases::TryClaimFreeGems(Exposure exposure) {
  const auto turn = TakeTurn();
  // The turn is tested first, so no advert starts during another purchase. The claim is sent only
  // after the advert has succeeded.
  if (!turn || !co_await _needs.Ads.TryShowAd(AdsManager::FreeGemRvPlacement)) co_return false;
  if (!ApplyPlayer(*co_await _needs.MetaBridge.TryClaimFreeGemsForRv(), _needs.PlayerData)) co_return false;
  exposure->Send();
  co_return true;
}

Task<bool> ShopPurchases::BuyEquipment(engine::IndividualEquipmentDTO offer) {
  const auto turn = TakeTurn();
  if (!turn) co_return false;
  // Updates the offers first, because the engine draws new ones at midnight, and no other code may have applied them
  // yet.
  co_await RefreshPlayerData();
  if (!IsOnOffer(offer)) co_return false;
  // Read after the refresh, which may change the balance, and before the purchase. If 300 gems
  // become 220, the report gives a cost of 80 and a balance of 300.
  const std::int32_t gemsBefore = Gems();
  const auto response = co_await _needs.MetaBridge.BuyIndividualEquipment({offer.Id});
  if (!ApplyPlayerAndRun(*response, _needs.PlayerData)) co_return false;
  _needs.Analytics.Send(
      EquipmentPurchasedAnalyticsEvent{.Id = offer.Id,
                                       .InGame = GameDataController::IsInGame(),
                                       .RarityTypeName = _needs.Resources.GetEquipment(offer.Id)->Rarity(),
                                       .Duplicates = offer.ReplicasReward,
                                       .GemCost = gemsBefore - Gems(),
                                       .GemBalance = gemsBefore});
  co_return true;
}

Task<bool> ShopPurchases::RerollEquipmentOffers() {
  const auto turn = TakeTurn();
  if (!turn) co_return false;
  // Checked before the advert, so that the player doesn't watch one when the new offers can't be
  // fetched.
  if (!_needs.Internet.HasInternetConnection().Value()) {
    _needs.Toasts.RequestToShowNoInternetConnection();
    co_return false;
  }
  if (!co_await _needs.Ads.TryShowAd(AdsManager::RefreshPremaItems)) co_return false;
  co_return ApplyPlayer(*co_await _needs.MetaBridge.RefreshIndividualEquipmentsInShop(), _needs.PlayerData);
}

// Takes no turn, because BuyEquipment calls it while holding one, and the shop's timers may call
// it during a purchase.
Task<> ShopPurchases::RefreshPlayerData() { co_await _needs.MetaBridge.RefreshPlayerData(); }

// Tests and sets the flag in one step. The caller must keep the result until its work is done,
// because the Hold clears the flag when it goes.
std::optional<Hold> ShopPurchases::TakeTurn() {
  if (std::exchange(_isBusy, true)) return std::nullopt;
  return Hold([this] { _isBusy = false; });
}

bool ShopPurchases::IsOnOffer(const engine::IndividualEquipmentDTO& offer) const {
  return std::ranges::any_of(_needs.PlayerData.PremiumShopDto().Value()->IndividualEquipments,
                             [&](const auto& current) {
                               // The price counts too: a relic seen at 80 gems and now offered at
                               // 100 isn't bought.
                               return current.Id == offer.Id && current.hardCurrencyPrice == offer.hardCurrencyPrice;
                             });
}

std::int32_t ShopPurchases::Gems() const {
  return static_cast<std::int32_t>(_needs.PlayerData.HardCurrency().Data().Value());
}

}  // namespace client
