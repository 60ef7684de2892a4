#include "client/state/store/purchase_handler.h"

#include <fmt/format.h>

#include "client/analytics/analytics_handlers.h"
#include "client/analytics/events/offers.h"
#include "client/contracts/interstitial_ads.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/events/game_events.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/store/catalogue.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/responses/shop_responses.h"
#include "platform/core/log.h"

namespace client {

using platform::Task;

void PurchaseHandler::Inject(IMetaEngineBridge& metaEngineBridge, IInterstitialAdsContext& interstitialAdsContext) {
  _metaEngineBridge = metaEngineBridge;
  _interstitialAdsContext = interstitialAdsContext;
}

Task<bool> PurchaseHandler::HandlePurchase(std::string productID, std::string transactionID, bool fromRestore) {
  platform::Log::Info(fmt::format("HandlePurchase 1 _ {0} _ {1}", fromRestore ? "True" : "False", productID));
  if (productID == ProductID_RemoveAds || productID == ProductID_RemoveAds2) {
    _interstitialAdsContext->OldRemoveAdsPurchased();
    co_return true;
  }
  if (productID == ProductID_SeasonPassPremium)
    co_return Apply(*co_await _metaEngineBridge->BuySeasonPass(), productID);
  // Its screen breaks it.
  if (productID == ProductID_BreakPiggyBank) co_return true;

  if (const auto bundle = FindBundleOfProduct(_resourceProvider, productID))
    co_return co_await GrantBundle(bundle, productID);
  if (IsPromotion(_resourceProvider, productID)) {
    _analytics.Send(HasPromotionPurchaseEvent{productID, transactionID});
    co_return true;
  }
  CrashlyticsBridge::LogException("Tried to purchase " + productID + " but not found");
  co_return false;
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
