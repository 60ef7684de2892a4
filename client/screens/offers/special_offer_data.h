// The game's own special offer, a bundle of content that is on sale for a while, and when it is due for the player's
// attention. The engine's answers carry none as yet, so the shop's offers all come from live operations.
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

// Whoever hears of one property finds the others up to date. Without an offer, its details are those of the last.
class SpecialOfferData final : public platform::IInitializable, public platform::IDisposable {
 public:
  template <class T>
  using Property = platform::ReadOnlyReactiveProperty<T>;
  using Offer = std::shared_ptr<const engine::PremiumShopSpecialOfferDTO>;

  SpecialOfferData(const VarnholdResourceProvider& resourceProvider, const ClientTimeProvider& timeProvider,
                   IAPManager& store)
      : _resourceProvider(resourceProvider), _timeProvider(timeProvider), _store(store) {}
  void Initialize() override;
  void Dispose() override;

  // It becomes the current one unless it is absent or over, or the store cannot sell it. That is looked at again
  // whenever the store opens or closes.
  void Update(Offer offer);

  Property<Offer> CurrentSpecialOffer() const { return _currentSpecialOffer; }
  Property<bool> HasSpecialOffer() const { return _hasSpecialOffer; }
  Property<std::int32_t> AmountPurchased() const { return _amountPurchased; }
  Property<std::optional<std::int32_t>> PurchaseLimit() const { return _purchaseLimit; }
  Property<platform::DateTime> ExpirationTimeUtc() const { return _expirationTimeUtc; }
  Property<platform::Ptr<const SpecialOfferClientConfig>> ClientConfig() const { return _clientConfig; }
  // Empty once it has run out, although the offer stays until the next update.
  Property<std::optional<platform::TimeSpan>> TimeLeft() const { return _timeLeft; }

 private:
  bool CanPurchase(const platform::Guid& bundleId) const;
  void SetOffer(const Offer& offer, platform::TimeSpan timeLeft);
  void ClearOffer();

  const VarnholdResourceProvider& _resourceProvider;
  const ClientTimeProvider& _timeProvider;
  IAPManager& _store;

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

// Queues a notification for an offer that is new to the player, or that they haven't looked at for a while: as a run
// opens, and whenever the offer's end changes.
class SpecialOfferCoordinatorHandler final : public platform::IInitializable, public platform::IDisposable {
 public:
  SpecialOfferCoordinatorHandler(EngineNotificationsContainer& notifications, const SpecialOfferData& specialOfferData,
                                 const ClientTimeProvider& timeProvider)
      : _notifications(notifications), _specialOfferData(specialOfferData), _timeProvider(timeProvider) {}
  void Initialize() override;
  void Dispose() override { _expirations.Dispose(); }

  static void SaveSeenSpecialOfferPopup(platform::DateTime expirationTimeUtc, const ClientTimeProvider& timeProvider);

 private:
  bool IsDue() const;

  EngineNotificationsContainer& _notifications;
  const SpecialOfferData& _specialOfferData;
  const ClientTimeProvider& _timeProvider;
  platform::Subscription _expirations;
};

}  // namespace client
