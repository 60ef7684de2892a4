// Synchronises the device's save with the server's. The engine compares and uploads saves. These classes decide when it
// does so, and let the player choose between two saves.
#pragma once

#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/core/date_time.h"
#include "platform/reactive/subscription.h"

namespace engine {
class IAnalyticsEventProvider;
class Player;
struct RemoteSaveSyncRequiredNotification;
}  // namespace engine

namespace client {

class EngineHost;
class HasInternetCached;
class ICloudSavePopup;
class IInterstitialAdsContext;
class IMetaEngineBridge;
class PlayerDataController;
class PlayerIdentity;
class VxCloudSavePeriodicSaver;

// Belongs to the application.
class LoadPlayerCloudSave {
 public:
  struct Needs {
    platform::Ptr<IInterstitialAdsContext> Interstitials;
    PlayerDataController& PlayerData;
    ICloudSavePopup& Popup;
    engine::IAnalyticsEventProvider& Analytics;
    PlayerIdentity& Identity;
  };
  explicit LoadPlayerCloudSave(const Needs& needs) : _needs(needs) {}

  // May be called only while a run is open.
  void HandleCloudSaveData(platform::Ref<const engine::RemoteSaveSyncRequiredNotification> notification);
  // For testers: waits until a run is open, and then offers this save as if it came from the server.
  platform::Task<> HandleFakeCloudSaveData(platform::Ref<engine::Player> player);

 private:
  const Needs _needs;
};

// Asks the engine every second whether the server has offered a save. Part of the run's scene.
class CloudSaveEngineNotificationPolling final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    EngineHost& Engine;
    LoadPlayerCloudSave& CloudSave;
    const VxCloudSavePeriodicSaver& Saver;
  };
  explicit CloudSaveEngineNotificationPolling(const Needs& needs) : _needs(needs) {}

  void Initialize() override;
  void Dispose() override { _polling.Dispose(); }

 private:
  const Needs _needs;
  platform::Subscription _polling;
};

// Uploads the save regularly, and when the game is paused or ends. When the player comes back and has played on another
// device meanwhile, restarts the game with the save from there. The same happens after a start without a connection.
// Part of the run's scene.
class VxCloudSavePeriodicSaver final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    EngineHost& Engine;
    IMetaEngineBridge& MetaBridge;
    PlayerDataController& PlayerData;
    HasInternetCached& Internet;
  };
  explicit VxCloudSavePeriodicSaver(const Needs& needs) : _needs(needs) {}

  void Initialize() override;
  void Dispose() override { _disposables.Dispose(); }
  // True after a return, until it is known whether the player has played elsewhere.
  bool MayRestart() const { return !_comparison.IsCompleted(); }

 private:
  void StartSaving();
  void OnPauseChanged(bool isPaused);
  void Save();
  double SecondsSinceSave() const;
  void BeginToCompare();
  platform::Task<> RestartIfPlayedElsewhere();

  const Needs _needs;
  platform::DateTime _lastSave;  // by the device's clock, because the others stand still while the game is paused
  platform::Task<> _comparison = platform::Task<>::CompletedTask();
  platform::DisposalList _disposables;
};

}  // namespace client
