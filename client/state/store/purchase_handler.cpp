#include "client/state/store/purchase_handler.h"

#include <fmt/format.h>

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/offers.h"
#include "client/contracts/interstitial_ads.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/events/game_events.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/requests/response_validity.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/store/catalogue.h"
#include "client/state/store/order_book.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/shop_responses.h"
#include "platform/core/log.h"

namespace client {

using platform::Task;

void PurchaseHandler::Inject(IMetaEngineBridge& metaEngineBridge, IInterstitialAdsContext& interstitialAdsContext) {
  _metaEngineBridge = metaEngineBridge;
  _interstitialAdsContext = interstitialAdsContext;
}

Task<bool> PurchaseHandler::Fulfil(platform::Ref<const Order> order) {
  if (!order->Goods && !order->Voucher)
    co_return co_await HandlePurchase(order->ProductId, order->TransactionId.value(), /*fromRestore=*/false);
  if (IsPiggyBankStillThere(*order) && co_await BreakPiggyBank()) co_return true;
  if (order->Goods) co_await Give(*order->Goods);
  co_return true;
}

Task<> PurchaseHandler::Give(Goods goods) {
  const MovementCause cause{AnalyticPlayerDataMovementSourceType(goods.SourceType), goods.SourceName, goods.SourceId};
  const auto apply = [this](const auto& response) {
    if (IsValidResponse(response->Result, OnRefusal::KeepQuiet)) _playerData.SetNewPlayerData(response->Player);
  };
  if (!goods.Resources.IsEmpty())
    apply(co_await _metaEngineBridge->ClientTrustAddPlayerResources(goods.Resources, cause));
  if (!goods.Chests.IsEmpty()) apply(co_await _metaEngineBridge->ClientTrustAddChestRewards(goods.Chests, cause));
  if (goods.BoosterMinutes)
    apply(co_await _metaEngineBridge->ClientTrustAddBoosterMinutes(*goods.BoosterMinutes, cause));
}

Task<bool> PurchaseHandler::HandlePurchase(std::string productID, std::string transactionID, bool fromRestore) {
  platform::Log::Info(fmt::format("HandlePurchase 1 _ {0} _ {1}", fromRestore ? "True" : "False", productID));
  if (productID == ProductID_RemoveAds || productID == ProductID_RemoveAds2) {
    _interstitialAdsContext->OldRemoveAdsPurchased();
    co_return true;
  }
  if (productID == ProductID_SeasonPassPremium) co_return co_await GrantSeasonPass();
  if (productID == ProductID_BreakPiggyBank) co_return co_await BreakPiggyBank();

  if (const auto bundle = FindBundleOfProduct(_resourceProvider, productID))
    co_return co_await GrantBundle(bundle, productID);
  if (IsPromotion(_resourceProvider, productID)) {
    _analytics.Send(HasPromotionPurchaseEvent{productID, transactionID});
    co_return true;
  }
  CrashlyticsBridge::LogException("Tried to purchase " + productID + " but not found");
  co_return false;
}

// Between two seasons, or for one that has been paid for already, it waits for the next.
Task<bool> PurchaseHandler::GrantSeasonPass() {
  const platform::Ref<const engine::PlayerDTO> player = _playerData.LastPlayerDto().Value();
  if (!player->SeasonPass || player->SeasonPass->DidPay) co_return false;
  co_return Apply(*co_await _metaEngineBridge->BuySeasonPass(), ProductID_SeasonPassPremium);
}

Task<bool> PurchaseHandler::BreakPiggyBank() {
  co_return Apply(*co_await _metaEngineBridge->BuyPiggyBankRequest(), ProductID_BreakPiggyBank);
}

bool PurchaseHandler::IsPiggyBankStillThere(const Order& order) const {
  const auto bank = _playerData.LastPlayerDto().Value()->PremiumShopDTO.PiggyBank;
  return bank && order.PiggyBankExpiry == bank->ExpirationTimeUtc &&
         bank->ExpirationTimeUtc > _timeProvider.GetCurrentUtcDateTime();
}

Task<bool> PurchaseHandler::GrantBundle(platform::Ptr<const PremiumBundleAsset> bundle, std::string productID) {
  engine::BuyIAPPremiumBundleRequest request;
  request.Id = bundle->Id();
  if (!Apply(*co_await _metaEngineBridge->BuyIAPPremiumBundle(request), productID)) co_return false;
  if (productID == ProductID_StarterPackage && !bundle->IsSpecialOffer())
    EventBus::Raise(StarterPackBoughtEvent{{}, productID, StarterPackGems, static_cast<int>(StarterChestRarity)});
  co_return true;
}

bool PurchaseHandler::Apply(const engine::BaseNonGameResponse& response, const std::string& productID) {
  if (!IsValidResponse(response.Result)) {
    CrashlyticsBridge::Log("Invalid purchase " + productID);
    return false;
  }
  _playerData.SetNewPlayerData(response.Player);
  return true;
}

}  // namespace client
