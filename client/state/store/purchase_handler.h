// Asks the engine to give the contents of a store's product, as the content describes them.
#pragma once

#include <cstdint>

#include "engine/model/enumerations/entity_types.h"
#include "platform/async/task.h"

namespace engine {
struct BaseNonGameResponse;
}

namespace client {

class AnalyticsHandlers;
class ClientTimeProvider;
class Grant;
class IInterstitialAdsContext;
class IMetaEngineBridge;
class PlayerDataController;
class PremiumBundleAsset;
class VarnholdResourceProvider;
struct Order;

class PurchaseHandler {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    PlayerDataController& PlayerData;
    AnalyticsHandlers& Analytics;
    const ClientTimeProvider& Clock;
    IMetaEngineBridge& MetaBridge;
    IInterstitialAdsContext& Interstitials;
  };

  // The contents of the starter pack, for analytics.
  static constexpr std::int32_t StarterPackGems = 500;
  static constexpr engine::RarityType StarterChestRarity = engine::RarityType::Legendary;

  // Injected after construction, because the bridge and IInterstitialAdsContext need the store.
  void Inject(const Needs& needs) { _needs = needs; }

  // Returns true when the player has the contents.
  platform::Task<bool> HandlePurchase(platform::Ref<const Order> order);
  // Returns false if the order's piggy bank doesn't exist any more.
  platform::Task<bool> TryBreakPiggyBank(platform::Ref<const Order> order);

 private:
  platform::Task<bool> GrantSeasonPass(Grant grant);
  platform::Task<bool> BreakPiggyBank(Grant grant);
  bool IsPiggyBankStillThere(const Order& order) const;
  platform::Task<bool> GrantBundle(Grant grant, platform::Ptr<const PremiumBundleAsset> bundle, std::string productID);
  bool Apply(const engine::BaseNonGameResponse& response, const std::string& productID);

  platform::Late<Needs> _needs;
};

}  // namespace client
