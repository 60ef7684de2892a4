// Grants what has been paid for, unless a screen has put its own handler in place for one purchase. The store takes the
// product as delivered by then, so what cannot be granted stays in the order book for the next start.
#pragma once

#include <cstdint>

#include "client/state/store/products.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {
struct BaseNonGameResponse;
}

namespace client {

class AnalyticsHandlers;
class ClientTimeProvider;
class IInterstitialAdsContext;
class IMetaEngineBridge;
class PlayerDataController;
class PremiumBundleAsset;
class VarnholdResourceProvider;
struct Goods;
struct Order;

class PurchaseHandler final : public IPurchaseHandler {
 public:
  // What analytics is told that the starter pack holds.
  static constexpr std::int32_t StarterPackGems = 500;
  static constexpr engine::RarityType StarterChestRarity = engine::RarityType::Legendary;

  PurchaseHandler(const VarnholdResourceProvider& resourceProvider, PlayerDataController& playerData,
                  AnalyticsHandlers& analytics, const ClientTimeProvider& timeProvider)
      : _resourceProvider(resourceProvider),
        _playerData(playerData),
        _analytics(analytics),
        _timeProvider(timeProvider) {}
  // Not by constructor, since both lead back to the store.
  void Inject(IMetaEngineBridge& metaEngineBridge, IInterstitialAdsContext& interstitialAdsContext);

  // All of it but its voucher.
  platform::Task<bool> Fulfil(platform::Ref<const Order> order);
  // Refusals are silent.
  platform::Task<> Give(Goods goods);
  // What content says of the product.
  platform::Task<bool> HandlePurchase(std::string productID, std::string transactionID, bool fromRestore) override;

 private:
  platform::Task<bool> GrantSeasonPass();
  platform::Task<bool> BreakPiggyBank();
  bool IsPiggyBankStillThere(const Order& order) const;
  platform::Task<bool> GrantBundle(platform::Ptr<const PremiumBundleAsset> bundle, std::string productID);
  bool Apply(const engine::BaseNonGameResponse& response, const std::string& productID);

  const VarnholdResourceProvider& _resourceProvider;
  PlayerDataController& _playerData;
  AnalyticsHandlers& _analytics;
  const ClientTimeProvider& _timeProvider;
  platform::Ptr<IMetaEngineBridge> _metaEngineBridge;
  platform::Ptr<IInterstitialAdsContext> _interstitialAdsContext;
};

}  // namespace client
