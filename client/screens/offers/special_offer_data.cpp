/*
 * Decides whether an offer can be sold now, publishes it with a countdown, and decides when to
 * remind the player of it. Update checks the offer against the clock, the content and the store,
 * and then either sets or clears the properties as a group. A change of the end makes the
 * coordinator compare it with two dates stored on the device, which the popup writes when it is
 * shown.
 */
#include "client/screens/offers/special_offer_data.h"

#include <fmt/format.h>

#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/notifications.h"
#include "client/state/store/catalogue.h"
#include "client/state/store/iap_manager.h"
#include "client/utils/data/stored_date.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/description.h"
#include "platform/scene/assets.h"

namespace client {

using namespace platform;

namespace {

// IsDue reads both dates and SaveSeenSpecialOfferPopup writes them. With a changed key the stored
// date would no longer be found, and the offer would count as unseen.
constexpr StoredKey SpecialOfferLastKnownExpirationTimePlayerPrefsKey =
    OfPlayer("SpecialOfferLastKnownExpirationTimePlayerPrefs");
constexpr StoredKey SpecialOfferLastSeenTimePlayerPrefsKey = OfPlayer("SpecialOfferLastSeenTimePlayerPrefs");

}  // namespace

void SpecialOfferData::Initialize() {
  _storeChanges = _needs.Store.CanPurchase().Subscribe([this] { Update(_lastOffer); });
}

void SpecialOfferData::Dispose() {
  _storeChanges.Dispose();
  _timer.Dispose();
}

// Keeps even a rejected offer in _lastOffer, so that the subscription to the store can try it
// again. The old timer stops first, otherwise it would go on writing to _timeLeft. An offer that
// ends at 12:00 is accepted at 11:58 with two minutes left, but cleared at exactly 12:00.
void SpecialOfferData::Update(Offer offer) {
  _lastOffer = offer;
  _timer.Dispose();
  if (!offer || !offer->SpecialOfferId) return ClearOffer();
  const TimeSpan timeLeft = offer->ExpirationTimeUTC - _needs.Clock.GetCurrentUtcDateTime();
  timeLeft > TimeSpan() && CanPurchase(*offer->SpecialOfferId) ? SetOffer(offer, timeLeft) : ClearOffer();
}

bool SpecialOfferData::CanPurchase(const Guid& bundleId) const {
  // Comes first, so that a product missing only because the store isn't available yet isn't logged
  // as an error.
  if (!_needs.Store.CanPurchase().Value()) return false;
  const auto bundle = _needs.Resources.GetPremiumBundle(bundleId);
  if (!bundle) return false;
  if (!bundle->IsSpecialOffer()) {
    CrashlyticsBridge::LogException(bundleId.ToString() + " data is not PremiumShopSpecialOfferIAPBundleMetadata");
    return false;
  }
  if (_needs.Store.GetExistingProduct(StoreIdOf(*bundle), /*logError=*/true)) return true;
  CrashlyticsBridge::LogException(
      fmt::format("Unable to show special offer, product {0} doesn't exists. Product Count: {1}", StoreIdOf(*bundle),
                  _needs.Store.GetAllProducts().size()));
  return false;
}

// Relies on CanPurchase, which has just found the bundle, and so uses the bundle without a check.
// The holds live until the end of the method, so subscribers hear of the changes after all values
// are set.
void SpecialOfferData::SetOffer(const Offer& offer, TimeSpan timeLeft) {
  const Hold changes[] = {
      _currentSpecialOffer.SetAndHoldNotification(offer),
      _amountPurchased.SetAndHoldNotification(offer->AmountPurchased),
      _purchaseLimit.SetAndHoldNotification(offer->PurchaseLimit),
      _expirationTimeUtc.SetAndHoldNotification(offer->ExpirationTimeUTC),
      _hasSpecialOffer.SetAndHoldNotification(true),
      _clientConfig.SetAndHoldNotification(_needs.Resources.GetPremiumBundle(*offer->SpecialOfferId)->ClientConfig()),
      _timeLeft.SetAndHoldNotification(timeLeft)};
  // The timer counts whole seconds in 32 bits. The limit keeps a very distant end from overflowing
  // the cast, which also drops fractions: 90.7 seconds become 90.
  _timer = Timer::StartNewTimer(
      static_cast<std::int32_t>(std::min<double>(timeLeft.TotalSeconds(), INT32_MAX)),
      [this](std::int32_t seconds) { _timeLeft.Set(TimeSpan::FromSeconds(seconds)); }, /*ignoreTimescale=*/true,
      [this] { _timeLeft.Set(std::nullopt); });
}

// Doesn't touch the expiration time, so clearing an offer doesn't make the coordinator check for a
// notification.
void SpecialOfferData::ClearOffer() {
  const Hold changes[] = {_currentSpecialOffer.SetAndHoldNotification(nullptr),
                          _hasSpecialOffer.SetAndHoldNotification(false),
                          _timeLeft.SetAndHoldNotification(std::nullopt)};
}

void SpecialOfferClientConfiguration::Describe(Description<SpecialOfferClientConfiguration>& type) {
  type.Member<&SpecialOfferClientConfiguration::DelayUntilNextNotification>("_delayUntilNextNotification");
}

void SpecialOfferCoordinatorHandler::Initialize() {
  _expirations = _needs.SpecialOffer.ExpirationTimeUtc().Subscribe([this] {
    if (IsDue()) _needs.Notifications.AddNotifications({Make<SpecialOfferNotification>()});
  });
}

// The same offer can get a slightly different end each time it is seen. With a known end of
// 12:00:00, an end of 12:00:03 is still the same offer, while 12:05:00 is a new one and due at
// once, whatever the delay.
bool SpecialOfferCoordinatorHandler::IsDue() const {
  if (!_needs.SpecialOffer.TimeLeft().Value()) return false;
  const std::optional<DateTime> knownEnd = StoredDate(SpecialOfferLastKnownExpirationTimePlayerPrefsKey);
  const std::optional<DateTime> lastSeen = StoredDate(SpecialOfferLastSeenTimePlayerPrefsKey);
  if (!knownEnd || !lastSeen) return true;
  // Allows a difference, because the known end was calculated from a countdown.
  if (*knownEnd + TimeSpan::FromSeconds(10) < _needs.SpecialOffer.ExpirationTimeUtc().Value()) return true;
  const TimeSpan delay = LoadAsset<SpecialOfferClientConfiguration>("special_offer")->DelayUntilNextNotification;
  // For an offer seen at 10:00 and a delay of four hours, this is true only after 14:00.
  return _needs.Clock.GetCurrentUtcDateTime() > *lastSeen + delay;
}

// Writes both dates together, because IsDue takes the offer as unseen if either is missing.
void SpecialOfferCoordinatorHandler::SaveSeenSpecialOfferPopup(DateTime expirationTimeUtc,
                                                               const ClientTimeProvider& timeProvider) {
  StoreDate(SpecialOfferLastKnownExpirationTimePlayerPrefsKey, expirationTimeUtc);
  StoreDate(SpecialOfferLastSeenTimePlayerPrefsKey, timeProvider.GetCurrentUtcDateTime());
}

}  // namespace client
