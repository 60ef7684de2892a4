// What the shop asks of the engine, the store and the adverts. It belongs to the application, so that what has been
// paid for is granted also when the shop has been closed meanwhile. Each answers whether the player has got it.
#pragma once

#include "client/analytics/events/offers_exposure.h"
#include "engine/dto/premium_shop_dto.h"
#include "platform/async/lifetime.h"
#include "platform/async/task.h"
#include "platform/reactive/subscription.h"

namespace engine {
struct BaseNonGameResponse;
}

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

  // One at a time: during another, these do nothing.
  platform::Task<bool> BuyGemPack(engine::PremiumShopBundleDTO pack, Exposure exposure);
  platform::Task<bool> BuySoftCurrencyPack(engine::PremiumShopBundleDTO pack);
  platform::Task<bool> TryClaimFreeGems(Exposure exposure);
  // Only while it is still on offer, and at that price.
  platform::Task<bool> BuyEquipment(engine::IndividualEquipmentDTO offer);
  // For an advert.
  platform::Task<bool> RerollEquipmentOffers();

  // Any request lets the engine see that the day has changed.
  platform::Task<> RefreshPlayerData();

 private:
  // Empty while somebody else has it.
  std::optional<platform::Hold> TakeTurn();
  bool IsOnOffer(const engine::IndividualEquipmentDTO& offer) const;
  std::int32_t Gems() const;
  bool Apply(const engine::BaseNonGameResponse& response);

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
