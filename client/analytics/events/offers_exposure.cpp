/*
 * Builds the exposure event for one offer and passes it to the analytics provider. Both
 * constructors settle the offer's name at once, so Parameters merely copies fields. The prepared
 * object keeps a single event: a purchase first writes its details into it and then goes through
 * Send, whose flag tells Dispose that nothing is left to do.
 */
#include "client/analytics/events/offers_exposure.h"

namespace client {

// A name that is set but empty is kept. A left-out kinoaAction arrives as empty text, so
// KinoaAction then holds a value, whereas the other constructor leaves it unset.
AnalyticsOffersExposureEvent::AnalyticsOffersExposureEvent(AnalyticsOffersExposureSourceType source,
                                                           std::string offerId, std::optional<std::string> offerName,
                                                           std::int32_t hardCurrencyPrice, std::string kinoaAction)
    : SourceType(source),
      OfferId(std::move(offerId)),
      OfferName(offerName.value_or(platform::ToString(source))),
      HardCurrencyPrice(hardCurrencyPrice),
      KinoaAction(std::move(kinoaAction)) {}

AnalyticsOffersExposureEvent::AnalyticsOffersExposureEvent(AnalyticsOffersExposureSourceType source,
                                                           std::string offerId,
                                                           AnalyticsOffersExposureOfferType offerType)
    : SourceType(source), OfferId(std::move(offerId)), OfferName(platform::ToString(offerType)) {}

AnalyticsParameters AnalyticsOffersExposureEvent::Parameters() const {
  return {{"SourceType", SourceType},
          {"OfferId", OfferId},
          {"OfferName", OfferName},
          {"TransactionId", TransactionId},
          {"BoughtUsingIAP", BoughtUsingIAP},
          {"BoughtUsingHardCurrency", BoughtUsingHardCurrency},
          {"HardCurrencyPrice", HardCurrencyPrice},
          {"KinoaAction", KinoaAction}};
}

// The id must be stored before Bought, which sends at once.
void AnalyticsOffersExposurePrepare::AddTransactionId(std::string transactionId) {
  _args.TransactionId = std::move(transactionId);
  Bought(/*usingIAP=*/true);
}

// The conditional picks the field to set. Neither flag is ever cleared, so Bought(true) followed
// by Bought(false) sends a second event with both flags true.
void AnalyticsOffersExposurePrepare::Bought(bool usingIAP) {
  (usingIAP ? _args.BoughtUsingIAP : _args.BoughtUsingHardCurrency) = true;
  Send();
}

void AnalyticsOffersExposurePrepare::Send() {
  // Set before the call, so a later Dispose stays silent even if sending throws.
  _alreadySent = true;
  SendAnalytics(_provider, _args);
}

void AnalyticsOffersExposurePrepare::Dispose() {
  if (!_alreadySent) Send();
}

}  // namespace client
