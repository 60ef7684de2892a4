// The analytics event about an offer that the player has seen. A screen prepares the event when it shows the offer. The
// event is sent when the offer is bought, or else when the screen calls Dispose:
//
//   _exposure = Make<AnalyticsOffersExposurePrepare>(_analytics, AnalyticsOffersExposureEvent(source, offerId));
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/analytics/events/analytics_event.h"

namespace client {

// The place where the offer was shown.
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

// How the player can pay for the offer.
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
  static constexpr const char* ShopName = "Shop";  // the name of all offers in the shop

  // If `offerName` isn't set, the offer gets the name of its source.
  AnalyticsOffersExposureEvent(AnalyticsOffersExposureSourceType source, std::string offerId,
                               std::optional<std::string> offerName = std::nullopt, std::int32_t hardCurrencyPrice = 0,
                               std::string kinoaAction = {});
  // The offer gets the name of the way in which it is paid.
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

// If it is destroyed without Dispose, nothing is sent. The provider must outlive it.
class AnalyticsOffersExposurePrepare final : public platform::Object {
 public:
  AnalyticsOffersExposurePrepare(engine::IAnalyticsEventProvider& provider, AnalyticsOffersExposureEvent args)
      : _provider(provider), _args(std::move(args)) {}

  // Whether it was bought in the store. Purchases with gems don't count.
  bool IsBought() const { return _args.BoughtUsingIAP; }

  // Each of these three sends the event, even if it has been sent before.
  void AddTransactionId(std::string transactionId);
  void Bought(bool usingIAP);
  void Send();
  // Sends the event if it hasn't been sent yet.
  void Dispose();

 private:
  engine::IAnalyticsEventProvider& _provider;
  AnalyticsOffersExposureEvent _args;
  bool _alreadySent = false;
};

// An offer that reports when the player can see it.
class IExposureable {
 public:
  virtual void SetVisibility(bool isVisible) = 0;

 protected:
  virtual ~IExposureable() = default;
};

}  // namespace client
