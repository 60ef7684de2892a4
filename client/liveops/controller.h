// Owns the session with live operations: it begins once the server knows the player, and follows their identity and
// language. What fails there is reported and not tried again; the game goes on with an empty inbox.
//
// It also has delivered what a message gives: at once, after an advert, or for money.
#pragma once

#include "client/state/liveops/contracts.h"
#include "platform/container/container.h"

namespace platform {
class ILiveOps;
struct LiveOpsResponse;
}  // namespace platform

namespace client {

class AdsManager;
class Deliveries;
class IAPManager;
class KinoaBridge;
class KinoaMessagesController;
class KinoaVarnholdPlayerStateContext;
class OrderBook;
class PlayerIdentity;

class KinoaController final : public IKinoaController, public platform::IInitializable, public platform::IDisposable {
 public:
  KinoaController(platform::ILiveOps& service, KinoaBridge& bridge, KinoaMessagesController& messages,
                  KinoaVarnholdPlayerStateContext& playerState, PlayerIdentity& playerIdentity, Deliveries& deliveries,
                  OrderBook& orders, IAPManager& store, AdsManager& adverts);
  void Initialize() override;
  void Dispose() override { _disposable.Dispose(); }

  platform::ReadOnlyReactiveProperty<bool> IsReady() const override { return _isReady; }
  platform::Task<bool> GiveRewardsFromKinoa(Rewards model) override;
  platform::Task<bool> GiveRewardsOnceClaimed(Rewards model, std::function<platform::Task<bool>()> claim) override;
  platform::Task<bool> TryBuyProduct(platform::StoreProduct product, Rewards model,
                                     platform::Ref<AnalyticsOffersExposurePrepare> prepare) override;
  platform::Task<bool> TryWatchAdFromKinoa(std::string placementId, Rewards model) override;

 private:
  platform::Task<> SetUp();
  platform::Task<> SyncIdentity();
  void SetPlayerIdentityChange();
  void OnGameSessionStarted(const platform::LiveOpsResponse& response);
  void OnGameSessionStartFailed(const platform::LiveOpsResponse& response);

  platform::ILiveOps& _service;
  KinoaBridge& _kinoaBridge;
  KinoaMessagesController& _kinoaMessagesController;
  KinoaVarnholdPlayerStateContext& _kinoaPlayerStateContext;
  PlayerIdentity& _playerIdentity;
  Deliveries& _deliveries;
  OrderBook& _orders;
  IAPManager& _store;
  AdsManager& _adverts;

  platform::ReactiveProperty<bool> _isReady;
  std::string _playerId;  // the one that the service was last given
  platform::DisposalList _disposable;
};

}  // namespace client
