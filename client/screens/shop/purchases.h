// The shop's purchases with the engine, the store and adverts. It belongs to the application, so that the player gets
// everything that has been paid for, even if the shop has closed meanwhile. Each function returns whether the player
// has got it.
#pragma once

#include "client/analytics/events/offers_exposure.h"
#include "engine/dto/premium_shop_dto.h"
#include "platform/async/lifetime.h"
#include "platform/async/task.h"
#include "platform/reactive/subscription.h"

namespace engine {}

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
  using Exposure = platform::Ref<AnalyticsOffersExposurePrepare>;

  ShopPurchases(IMetaEngineBridge& engineBridge, PlayerDataController& playerData, IAPManager& store, AdsManager& ads,
                HasInternetCached& internet, IToastProvider& toastProvider, AnalyticsHandlers& analytics,
                const VarnholdResourceProvider& resourceProvider);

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

  IMetaEngineBridge& _engineBridge;
  PlayerDataController& _playerData;
  IAPManager& _store;
  AdsManager& _ads;
  HasInternetCached& _internet;
  IToastProvider& _toastProvider;
  AnalyticsHandlers& _analytics;
  const VarnholdResourceProvider& _resourceProvider;
  bool _isBusy = false;
};

}  // namespace client
