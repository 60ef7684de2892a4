// Owns the session with live operations. The session starts when the server knows the player, and is updated when the
// player's ids or language change. If something fails, that is reported and not repeated, and the inbox stays empty.
//
// It also delivers the rewards of messages: at once, after an advert, or after a payment.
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
  struct Needs {
    platform::ILiveOps& LiveOps;
    KinoaBridge& Bridge;
    KinoaMessagesController& Messages;
    KinoaVarnholdPlayerStateContext& PlayerState;
    PlayerIdentity& Identity;
    client::Deliveries& Deliveries;
    OrderBook& Orders;
    IAPManager& Store;
    AdsManager& Ads;
  };
  explicit KinoaController(const Needs& needs);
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

  const Needs _needs;

  platform::ReactiveProperty<bool> _isReady;
  std::string _playerId;  // the last id that the service got
  platform::DisposalList _disposable;
};

}  // namespace client
