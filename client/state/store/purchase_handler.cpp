/*
 * Turns a paid order's product into the engine request or local action that gives its contents.
 * HandlePurchase chooses the way by product id, first the fixed products, then bundles, then
 * promotions. Every engine answer goes through Apply, whose result tells the caller whether the
 * player got the contents. TryBreakPiggyBank is a separate entry for orders whose goods are the
 * gems of a certain bank. Inject has to come before either of them.
 */
#include "client/state/store/purchase_handler.h"

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/offers.h"
#include "client/contracts/interstitial_ads.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/events/game_events.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/store/catalogue.h"
#include "client/state/store/orders.h"
#include "client/state/store/products.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/player_dto.h"
#include "engine/dto/responses/shop_responses.h"
#include "platform/core/log.h"

namespace client {

using platform::Task;

// The coroutine holds its own reference to the order, so productID, which refers into it, stays
// valid while a request is awaited.
Task<bool> PurchaseHandler::HandlePurchase(platform::Ref<const Order> order) {
  const std::string& productID = order->ProductId;
  // The name depends only on the order, so a repeated attempt asks for the same grant instead of a
  // new one.
  const Grant grant = Grant(order->Name).Part("Product");
  platform::Log::Info("HandlePurchase 1 _ False _ " + productID);
  if (productID == ProductID_RemoveAds || productID == ProductID_RemoveAds2) {
    _needs->Interstitials.OldRemoveAdsPurchased();
    co_return true;
  }
  if (productID == ProductID_SeasonPassPremium) co_return co_await GrantSeasonPass(grant);
  if (productID == ProductID_BreakPiggyBank) co_return co_await BreakPiggyBank(grant);

  // Comes before the promotions, so a product that is both is given as a bundle.
  if (const auto bundle = FindBundleOfProduct(_needs->Resources, productID))
    co_return co_await GrantBundle(grant, bundle, productID);
  if (IsPromotion(_needs->Resources, productID)) {
    // Needs a paid order, because value() throws if there is no TransactionId.
    _needs->Analytics.Send(HasPromotionPurchaseEvent{productID, order->TransactionId.value()});
    co_return true;
  }
  CrashlyticsBridge::LogException("Tried to purchase " + productID + " but not found");
  co_return false;
}

// If there is no season now, or if it has been paid for already, the pass stays in the order book for the next season.
Task<bool> PurchaseHandler::GrantSeasonPass(Grant grant) {
  const platform::Ref<const engine::PlayerDTO> player = _needs->PlayerData.LastPlayerDto().Value();
  if (!player->SeasonPass || player->SeasonPass->DidPay) co_return false;
  co_return Apply(*co_await _needs->MetaBridge.BuySeasonPass(grant), ProductID_SeasonPassPremium);
}

// If it returns true, the order's goods have been given, because they are the gems in the piggy bank.
Task<bool> PurchaseHandler::TryBreakPiggyBank(platform::Ref<const Order> order) {
  // Checks first, so no request is sent for a bank that is gone. The grant is named after the
  // order's resources, not its product, because the gems stand for the goods.
  co_return IsPiggyBankStillThere(*order) && co_await BreakPiggyBank(Grant(order->Name).Part("Resources"));
}

Task<bool> PurchaseHandler::BreakPiggyBank(Grant grant) {
  co_return Apply(*co_await _needs->MetaBridge.BuyPiggyBankRequest(grant), ProductID_BreakPiggyBank);
}

bool PurchaseHandler::IsPiggyBankStillThere(const Order& order) const {
  const auto bank = _needs->PlayerData.LastPlayerDto().Value()->PremiumShopDTO.PiggyBank;
  // The expiry tells the sold bank from a newer one. It must also lie in the future: a bank that
  // expires at 12:00 is refused at 12:00 sharp. An order without an expiry never matches.
  return bank && order.PiggyBankExpiry == bank->ExpirationTimeUtc &&
         bank->ExpirationTimeUtc > _needs->Clock.GetCurrentUtcDateTime();
}

Task<bool> PurchaseHandler::GrantBundle(Grant grant, platform::Ptr<const PremiumBundleAsset> bundle,
                                        std::string productID) {
  engine::BuyIAPPremiumBundleRequest request;
  request.Id = bundle->Id();
  // Leaves before the event below, so a refused purchase isn't announced.
  if (!Apply(*co_await _needs->MetaBridge.BuyIAPPremiumBundle(grant, request), productID)) co_return false;
  // A starter pack that is a special offer raises no event.
  if (productID == ProductID_StarterPackage && !bundle->IsSpecialOffer())
    EventBus::Raise(StarterPackBoughtEvent{{}, productID, StarterPackGems, static_cast<int>(StarterChestRarity)});
  co_return true;
}

// Hands the answer to the player's data. A refusal is only logged and returned, not thrown.
bool PurchaseHandler::Apply(const engine::BaseNonGameResponse& response, const std::string& productID) {
  const bool isValid = ApplyPlayer(response, _needs->PlayerData);
  if (!isValid) CrashlyticsBridge::Log("Invalid purchase " + productID);
  return isValid;
}

}  // namespace client
