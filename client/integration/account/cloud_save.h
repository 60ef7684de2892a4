// Keeps the device's save and the server's in step. The engine compares and uploads; these decide when it is asked to,
// and put the choice between two saves to the player.
#pragma once

#include <chrono>
#include <optional>

#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/reactive/subscription.h"

namespace engine {
class IAnalyticsEventProvider;
class Player;
struct RemoteSaveSyncRequiredNotification;
}  // namespace engine

namespace client {

class EngineHost;
class ICloudSavePopup;
class IInterstitialAdsContext;
class IMetaEngineBridge;
class PlayerDataController;
class PlayerIdentity;

// Of the application.
class LoadPlayerCloudSave {
 public:
  LoadPlayerCloudSave(platform::Ptr<IInterstitialAdsContext> interstitialAds, PlayerDataController& playerData,
                      ICloudSavePopup& popup, engine::IAnalyticsEventProvider& analytics,
                      PlayerIdentity& playerIdentity)
      : _interstitialAds(interstitialAds),
        _playerData(playerData),
        _popup(popup),
        _analytics(analytics),
        _playerIdentity(playerIdentity) {}

  // While a run is open.
  void HandleCloudSaveData(platform::Ref<const engine::RemoteSaveSyncRequiredNotification> notification);
  // For testers: offers that save as if the server had, as soon as a run is open.
  platform::Task<> HandleFakeCloudSaveData(platform::Ref<engine::Player> player);

 private:
  platform::Ptr<IInterstitialAdsContext> _interstitialAds;
  PlayerDataController& _playerData;
  ICloudSavePopup& _popup;
  engine::IAnalyticsEventProvider& _analytics;
  PlayerIdentity& _playerIdentity;
};

// Of the run's scene. Asks the engine once a second whether the server has offered a save.
class CloudSaveEngineNotificationPolling final : public platform::IInitializable, public platform::IDisposable {
 public:
  CloudSaveEngineNotificationPolling(EngineHost& engine, LoadPlayerCloudSave& loadPlayerCloudSave)
      : _engine(engine), _loadPlayerCloudSave(loadPlayerCloudSave) {}

  void Initialize() override;
  void Dispose() override { _polling.Dispose(); }

 private:
  EngineHost& _engine;
  LoadPlayerCloudSave& _loadPlayerCloudSave;
  platform::Subscription _polling;
};

// Of the run's scene. Once the server knows the player, asks for an upload every so often, and when the game is paused
// or ends.
class VxCloudSavePeriodicSaver final : public platform::IInitializable, public platform::IDisposable {
 public:
  VxCloudSavePeriodicSaver(EngineHost& engine, IMetaEngineBridge& metaEngineBridge, PlayerDataController& playerData)
      : _engine(engine), _metaEngineBridge(metaEngineBridge), _playerData(playerData) {}

  void Initialize() override;
  void Dispose() override { _disposables.Dispose(); }

 private:
  void StartSaving();
  void Save();

  EngineHost& _engine;
  IMetaEngineBridge& _metaEngineBridge;
  PlayerDataController& _playerData;
  std::optional<std::chrono::nanoseconds> _lastSave;  // on the real clock
  platform::DisposalList _disposables;
};

}  // namespace client
