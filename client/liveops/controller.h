// Owns the session with live operations: it begins once the server knows the player, and follows their identity and
// language. What fails there is reported and not tried again; the game goes on with an empty inbox.
//
// It also pays out what a message gives: at once, after an advert, or in place of the store's usual grant.
#pragma once

#include <optional>

#include "client/state/liveops/contracts.h"
#include "client/state/store/products.h"
#include "platform/container/container.h"

namespace platform {
class ILiveOps;
struct LiveOpsResponse;
}  // namespace platform

namespace client {

class AdsManager;
class IAPManager;
class KinoaBridge;
class KinoaMessagesController;
class KinoaVarnholdPlayerStateContext;
class PlayerIdentity;
class PurchaseHandler;
struct Order;

class KinoaController final : public IKinoaController,
                              public IPurchaseHandler,
                              public platform::IInitializable,
                              public platform::IDisposable {
 public:
  KinoaController(platform::ILiveOps& service, KinoaBridge& bridge, KinoaMessagesController& messages,
                  KinoaVarnholdPlayerStateContext& playerState, PlayerIdentity& playerIdentity,
                  PurchaseHandler& purchaseHandler, IAPManager& store, AdsManager& adverts);
  void Initialize() override;
  void Dispose() override { _disposable.Dispose(); }

  platform::ReadOnlyReactiveProperty<bool> IsReady() const override { return _isReady; }
  void GiveRewardsFromKinoa(Rewards model) override;
  // One at a time.
  platform::Task<bool> TryBuyProduct(platform::StoreProduct product, Rewards model,
                                     platform::Ref<AnalyticsOffersExposurePrepare> prepare) override;
  platform::Task<bool> TryBuyProduct(platform::StoreProduct product, Rewards model,
                                     platform::Ref<AnalyticsOffersExposurePrepare> prepare, Voucher voucher) override;
  platform::Task<bool> TryWatchAdFromKinoa(std::string placementId, Rewards model) override;
  platform::Task<bool> HandlePurchase(std::string productID, std::string transactionID, bool fromRestore) override;

 private:
  struct Purchase {
    std::string ProductId;
    Rewards Model;  // absent once it has been given
  };

  platform::Task<> SetUp();
  platform::Task<> SyncIdentity();
  void SetPlayerIdentityChange();
  void OnGameSessionStarted(const platform::LiveOpsResponse& response);
  void OnGameSessionStartFailed(const platform::LiveOpsResponse& response);
  platform::Task<bool> Buy(platform::Ref<Order> order, Rewards model,
                           platform::Ref<AnalyticsOffersExposurePrepare> prepare);

  platform::ILiveOps& _service;
  KinoaBridge& _kinoaBridge;
  KinoaMessagesController& _kinoaMessagesController;
  KinoaVarnholdPlayerStateContext& _kinoaPlayerStateContext;
  PlayerIdentity& _playerIdentity;
  PurchaseHandler& _purchaseHandler;
  IAPManager& _store;
  AdsManager& _adverts;

  platform::ReactiveProperty<bool> _isReady;
  std::string _playerId;  // the one that the service was last given
  std::optional<Purchase> _kinoaRewardsModelToReceiveFromPurchase;
  platform::DisposalList _disposable;
};

}  // namespace client
