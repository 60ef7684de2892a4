// Florins for gems, and gems for money or an advert. The picture of a pack is in pictures/bundles/ and has the name of
// the pack's file.
#pragma once

#include "client/contracts/visual_resource_type.h"
#include "client/screens/shop/shop_section.h"
#include "client/utils/time/timer.h"

namespace client {

class AdsManager;
class ClientTimeProvider;
class PermaItemShopController;
class ShopConfirmPopUpController;

class CurrencySection : public ShopSection {
 public:
  struct Needs : ShopSection::Needs {
    const PermaItemShopController& Packs;
    const ShopVisit& Visit;
    engine::IAnalyticsEventProvider& Analytics;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<CurrencySection>& type);

 protected:
  ShopItemLook LookOf(const engine::PremiumShopBundleDTO& pack, VisualResourceType currency, std::string price) const;
  ShopPurchases::Exposure PrepareExposure(AnalyticsOffersExposureOfferType offerType) const;

  platform::Weak<ShopShelf> _shelf;
  platform::Late<Needs> _needs;
};

class SoftCurrencySection final : public CurrencySection {
 public:
  static void Describe(platform::Description<SoftCurrencySection>& type);

 private:
  void Refresh() override;
  platform::Task<> Buy(platform::Weak<ShopItemUi> tile, engine::PremiumShopBundleDTO pack);

  platform::Weak<ShopConfirmPopUpController> _confirmation;
};

class GemsSection final : public CurrencySection {
 public:
  struct Needs : CurrencySection::Needs {
    IAPManager& Store;
    const ClientTimeProvider& Clock;
    const AdsManager& Ads;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  static void Describe(platform::Description<GemsSection>& type);

 private:
  void Start() override;
  void Refresh() override;
  // The store's price. If the store isn't available, the last price that it has given.
  std::string PriceTextOf(const engine::PremiumShopBundleDTO& pack) const;
  platform::Task<> Buy(platform::Weak<ShopItemUi> tile, engine::PremiumShopBundleDTO pack);
  void BindFreeGems(ShopItemUi& tile);
  platform::Task<> ClaimFreeGems(platform::Weak<ShopItemUi> tile, std::int32_t gems);
  void RestorePurchases();

  platform::Late<Needs> _needs;
  Timer _freeGemTimer;
};

}  // namespace client
