// The game's own special offer, a bundle of the content that is sold for a limited time, and when to show it to the
// player. So far the engine's answers never contain one, so all offers in the shop come from live operations.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "client/utils/time/timer.h"
#include "engine/dto/premium_shop_dto.h"
#include "engine/model/notifications/notification.h"
#include "platform/container/container.h"
#include "platform/reactive/property.h"

namespace client {

class ClientTimeProvider;
class EngineNotificationsContainer;
class IAPManager;
class VarnholdResourceProvider;
struct SpecialOfferClientConfig;

// When one property changes, the others are up to date already. If there is no offer, the details are those of the last
// one.
class SpecialOfferData final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const ClientTimeProvider& Clock;
    IAPManager& Store;
  };

  template <class T>
  using Property = platform::ReadOnlyReactiveProperty<T>;
  using Offer = std::shared_ptr<const engine::PremiumShopSpecialOfferDTO>;

  explicit SpecialOfferData(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override;

  // Uses this offer, unless it is absent or over, or the store can't sell it. That is checked again whenever the store
  // becomes available or unavailable.
  void Update(Offer offer);

  Property<Offer> CurrentSpecialOffer() const { return _currentSpecialOffer; }
  Property<bool> HasSpecialOffer() const { return _hasSpecialOffer; }
  Property<std::int32_t> AmountPurchased() const { return _amountPurchased; }
  Property<std::optional<std::int32_t>> PurchaseLimit() const { return _purchaseLimit; }
  Property<platform::DateTime> ExpirationTimeUtc() const { return _expirationTimeUtc; }
  Property<platform::Ptr<const SpecialOfferClientConfig>> ClientConfig() const { return _clientConfig; }
  // Absent when the time is over. The offer itself stays until the next update.
  Property<std::optional<platform::TimeSpan>> TimeLeft() const { return _timeLeft; }

 private:
  bool CanPurchase(const platform::Guid& bundleId) const;
  void SetOffer(const Offer& offer, platform::TimeSpan timeLeft);
  void ClearOffer();

  const Needs _needs;

  platform::ReactiveProperty<Offer> _currentSpecialOffer;
  platform::ReactiveProperty<bool> _hasSpecialOffer;
  platform::ReactiveProperty<std::int32_t> _amountPurchased;
  platform::ReactiveProperty<std::optional<std::int32_t>> _purchaseLimit;
  platform::ReactiveProperty<platform::DateTime> _expirationTimeUtc;
  platform::ReactiveProperty<platform::Ptr<const SpecialOfferClientConfig>> _clientConfig;
  platform::ReactiveProperty<std::optional<platform::TimeSpan>> _timeLeft;
  Offer _lastOffer;
  Timer _timer;
  platform::Subscription _storeChanges;
};

// assets/data/special_offer.yaml
struct SpecialOfferClientConfiguration final : platform::Object {
  platform::TimeSpan DelayUntilNextNotification;

  static void Describe(platform::Description<SpecialOfferClientConfiguration>& type);
};

class SpecialOfferNotification final : public engine::INotification {};

// Adds a notification if the player hasn't seen the offer yet, or not for some time. Checks this when a run opens, and
// when the offer's end changes.
class SpecialOfferCoordinatorHandler final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    EngineNotificationsContainer& Notifications;
    const SpecialOfferData& SpecialOffer;
    const ClientTimeProvider& Clock;
  };
  explicit SpecialOfferCoordinatorHandler(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override { _expirations.Dispose(); }

  static void SaveSeenSpecialOfferPopup(platform::DateTime expirationTimeUtc, const ClientTimeProvider& timeProvider);

 private:
  bool IsDue() const;

  const Needs _needs;
  platform::Subscription _expirations;
};

}  // namespace client
