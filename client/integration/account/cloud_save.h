// Synchronises the device's save with the server's. The engine compares and uploads saves. These classes decide when it
// does so, and let the player choose between two saves.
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

// Belongs to the application.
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

  // May be called only while a run is open.
  void HandleCloudSaveData(platform::Ref<const engine::RemoteSaveSyncRequiredNotification> notification);
  // For testers: waits until a run is open, and then offers this save as if it came from the server.
  platform::Task<> HandleFakeCloudSaveData(platform::Ref<engine::Player> player);

 private:
  platform::Ptr<IInterstitialAdsContext> _interstitialAds;
  PlayerDataController& _playerData;
  ICloudSavePopup& _popup;
  engine::IAnalyticsEventProvider& _analytics;
  PlayerIdentity& _playerIdentity;
};

// Asks the engine every second whether the server has offered a save. Part of the run's scene.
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

// Uploads the save regularly, and when the game is paused or ends. Starts when the server knows the player. Part of the
// run's scene.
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
