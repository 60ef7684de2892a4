// The engine sometimes changes the run by itself, as when a new relic earns a pick. This fetches the run anew, once no
// tab is open, and breaks into the wait for a spin if a pick is due instead.
#pragma once

#include "platform/async/cancellation.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/reactive/subscription.h"

namespace client {

class EngineNotificationsContainer;
class GameDataController;
class GameEngineBridge;
class IMainGameStateController;
class PlayerDataController;
class ScenesController;

class GameSyncNotificationHandler final : public platform::IInitializable, public platform::IDisposable {
 public:
  GameSyncNotificationHandler(EngineNotificationsContainer& engineNotifications, GameEngineBridge& gameEngineBridge,
                              PlayerDataController& playerData, const GameDataController& gameData,
                              IMainGameStateController& gameStateController, const ScenesController& scenesController)
      : _engineNotifications(engineNotifications),
        _gameEngineBridge(gameEngineBridge),
        _playerData(playerData),
        _gameData(gameData),
        _gameStateController(gameStateController),
        _scenesController(scenesController) {}
  void Initialize() override;
  void Dispose() override { _additions.Dispose(); }

 private:
  platform::Task<> RefreshGameState();

  EngineNotificationsContainer& _engineNotifications;
  GameEngineBridge& _gameEngineBridge;
  PlayerDataController& _playerData;
  const GameDataController& _gameData;
  IMainGameStateController& _gameStateController;
  const ScenesController& _scenesController;
  platform::CancellationSource _waiting;  // a newer refresh takes the place of one that hasn't asked yet
  platform::Subscription _additions;
};

}  // namespace client
