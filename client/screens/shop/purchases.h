// The shop's purchases with the engine, the store and adverts. It belongs to the application, so that the player gets
// everything that has been paid for, even if the shop has closed meanwhile. Each function returns whether the player
// has got it.
#pragma once

#include "client/analytics/events/offers_exposure.h"
#include "engine/dto/premium_shop_dto.h"
#include "platform/async/lifetime.h"
#include "platform/async/task.h"
#include "platform/reactive/subscription.h"

namespace client {

class AdsManager;
class AnalyticsHandlers;
class HasInternetCached;
class IAPManager;
class IMetaEngineBridge;
class IToastProvider;
class PlayerDataController;
class VarnholdResourceProvider;

class ShopPurchases final : public platform::Scoped {
 public:
  struct Needs {
    IMetaEngineBridge& MetaBridge;
    PlayerDataController& PlayerData;
    IAPManager& Store;
    AdsManager& Ads;
    HasInternetCached& Internet;
    IToastProvider& Toasts;
    AnalyticsHandlers& Analytics;
    const VarnholdResourceProvider& Resources;
  };

  using Exposure = platform::Ref<AnalyticsOffersExposurePrepare>;

  explicit ShopPurchases(const Needs& needs);

  // Only one purchase can be under way. During another one, these do nothing.
  platform::Task<bool> BuyGemPack(engine::PremiumShopBundleDTO pack, Exposure exposure);
  platform::Task<bool> BuySoftCurrencyPack(engine::PremiumShopBundleDTO pack);
  platform::Task<bool> TryClaimFreeGems(Exposure exposure);
  // Buys the relic only if it is still offered at that price.
  platform::Task<bool> BuyEquipment(engine::IndividualEquipmentDTO offer);
  // Costs an advert.
  platform::Task<bool> RerollEquipmentOffers();

  // Sends a request, so that the engine notices that a new day has begun.
  platform::Task<> RefreshPlayerData();

 private:
  // Empty if another purchase is under way.
  std::optional<platform::Hold> TakeTurn();
  bool IsOnOffer(const engine::IndividualEquipmentDTO& offer) const;
  std::int32_t Gems() const;

  const Needs _needs;
  bool _isBusy = false;
};

}  // namespace client
