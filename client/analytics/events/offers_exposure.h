// The analytics event about an offer that the player was shown. A screen prepares it when it shows the offer; it goes
// out when the offer is bought or, failing that, when the screen disposes it:
//
//   _exposure = Make<AnalyticsOffersExposurePrepare>(_analytics, AnalyticsOffersExposureEvent(source, offerId));
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/analytics/events/analytics_event.h"

namespace client {

// Where it was shown.
enum class AnalyticsOffersExposureSourceType : std::int32_t {
  TopBar,
  StoreTab,
  SeasonPass,
  EvolveTab,
  PermaItemsTab,
  NotificationCenter,
  RemoveAds,
  GameOverGoTo,
  ExtraPickOffer,
  Tutorial,
  QuestReroll,
  PermaItemUpgrade,
  GoblinPurchaseSpinsScreen,
  ReviveAd,
  ReviveWithGems,
  ReviveOffer,
  KinoaPopup,
  ShopSpecialOffer,
  ShopSpecialOfferFromKinoa,
  RollingOffer,
  ChestOpenWindowDiscountChest,
  RerollRelicPicker,
  QuestionMarkEvent,
  HeroUnlock,
  RelicPickerInfoPopup,
  RelicPickerReminder_HasEnoughRelics,
  RelicPickerReminder_NotEnoughRelics,
  RelicPanel_LockedSlot
};
constexpr auto ValuesOf(AnalyticsOffersExposureSourceType) {
  using enum AnalyticsOffersExposureSourceType;
  return platform::Enumeration<
      TopBar, StoreTab, SeasonPass, EvolveTab, PermaItemsTab, NotificationCenter, RemoveAds, GameOverGoTo,
      ExtraPickOffer, Tutorial, QuestReroll, PermaItemUpgrade, GoblinPurchaseSpinsScreen, ReviveAd, ReviveWithGems,
      ReviveOffer, KinoaPopup, ShopSpecialOffer, ShopSpecialOfferFromKinoa, RollingOffer, ChestOpenWindowDiscountChest,
      RerollRelicPicker, QuestionMarkEvent, HeroUnlock, RelicPickerInfoPopup, RelicPickerReminder_HasEnoughRelics,
      RelicPickerReminder_NotEnoughRelics, RelicPanel_LockedSlot>;
}

// How it is paid.
enum class AnalyticsOffersExposureOfferType : std::int32_t {
  SoftCurrency,
  HardCurrency,
  Ads,
  SoftCurrencyWithAds,
  HardCurrencyWithAds
};
constexpr auto ValuesOf(AnalyticsOffersExposureOfferType) {
  using enum AnalyticsOffersExposureOfferType;
  return platform::Enumeration<SoftCurrency, HardCurrency, Ads, SoftCurrencyWithAds, HardCurrencyWithAds>;
}

struct AnalyticsOffersExposureEvent {
  static constexpr const char* ShopName = "Shop";  // the name of whatever the shop offers

  // Without a name of its own, it is named after its source.
  AnalyticsOffersExposureEvent(AnalyticsOffersExposureSourceType source, std::string offerId,
                               std::optional<std::string> offerName = std::nullopt, std::int32_t hardCurrencyPrice = 0,
                               std::string kinoaAction = {});
  // Named after the way in which it is paid.
  AnalyticsOffersExposureEvent(AnalyticsOffersExposureSourceType source, std::string offerId,
                               AnalyticsOffersExposureOfferType offerType);

  AnalyticsOffersExposureSourceType SourceType;
  std::string OfferId;
  std::string OfferName;
  std::optional<std::string> TransactionId;
  bool BoughtUsingIAP = false;
  bool BoughtUsingHardCurrency = false;
  std::int32_t HardCurrencyPrice = 0;
  std::optional<std::string> KinoaAction;

  static std::string Name() { return "offers_exposure"; }
  AnalyticsParameters Parameters() const;
};

// Dropping it sends nothing. The provider must outlive it.
class AnalyticsOffersExposurePrepare final : public platform::Object {
 public:
  AnalyticsOffersExposurePrepare(engine::IAnalyticsEventProvider& provider, AnalyticsOffersExposureEvent args)
      : _provider(provider), _args(std::move(args)) {}

  // In the store; gems don't count.
  bool IsBought() const { return _args.BoughtUsingIAP; }

  // These three send every time.
  void AddTransactionId(std::string transactionId);
  void Bought(bool usingIAP);
  void Send();
  // Sends unless something has been sent.
  void Dispose();

 private:
  engine::IAnalyticsEventProvider& _provider;
  AnalyticsOffersExposureEvent _args;
  bool _alreadySent = false;
};

// An offer that is told when the player can see it.
class IExposureable {
 public:
  virtual void SetVisibility(bool isVisible) = 0;

 protected:
  virtual ~IExposureable() = default;
};

}  // namespace client
