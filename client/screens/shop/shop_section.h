// A section of the shop. It updates its contents after every answer of the engine.
#pragma once

#include "client/screens/shop/purchases.h"
#include "client/screens/shop/shop_item.h"

namespace client {

// How the player has come to the shop. Bound in the scope of its scene.
struct ShopVisit {
  AnalyticsOffersExposureSourceType Source;
};

class ShopSection : public platform::Component {
 public:
  struct Needs {
    ShopPurchases& Purchases;
    PlayerDataController& PlayerData;
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<ShopSection>&) {}

 protected:
  void Start() override;
  virtual void Refresh() = 0;
  const engine::PremiumShopDTO& Shop() const;

  platform::Late<Needs> _needs;
};

}  // namespace client
