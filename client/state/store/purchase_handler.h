// Grants what has been paid for, unless a screen has put its own handler in place for one purchase. The store takes the
// product as delivered by then, so a failure is reported and not tried again.
#pragma once

#include <cstdint>

#include "client/state/store/products.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {
struct BaseNonGameResponse;
}

namespace client {

class AnalyticsHandlers;
class IInterstitialAdsContext;
class IMetaEngineBridge;
class PlayerDataController;
class PremiumBundleAsset;
class VarnholdResourceProvider;

class PurchaseHandler final : public IPurchaseHandler {
 public:
  // What analytics is told that the starter pack holds.
  static constexpr std::int32_t StarterPackGems = 500;
  static constexpr engine::RarityType StarterChestRarity = engine::RarityType::Legendary;

  PurchaseHandler(const VarnholdResourceProvider& resourceProvider, PlayerDataController& playerData,
                  AnalyticsHandlers& analytics)
      : _resourceProvider(resourceProvider), _playerData(playerData), _analytics(analytics) {}
  // Not by constructor, since both lead back to the store.
  void Inject(IMetaEngineBridge& metaEngineBridge, IInterstitialAdsContext& interstitialAdsContext);

  platform::Task<bool> HandlePurchase(std::string productID, std::string transactionID, bool fromRestore) override;

 private:
  platform::Task<bool> GrantBundle(platform::Ptr<const PremiumBundleAsset> bundle, std::string productID);
  bool Apply(const engine::BaseNonGameResponse& response, const std::string& productID);

  const VarnholdResourceProvider& _resourceProvider;
  PlayerDataController& _playerData;
  AnalyticsHandlers& _analytics;
  platform::Ptr<IMetaEngineBridge> _metaEngineBridge;
  platform::Ptr<IInterstitialAdsContext> _interstitialAdsContext;
};

}  // namespace client
