// The engine sometimes changes the run by itself, as when a new relic earns a pick, or one that is levelled up begins
// to count anew. This fetches the run anew, once no tab is open, and breaks into the wait for a spin if a pick is due
// instead.
#pragma once

#include "platform/async/cancellation.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/reactive/subscription.h"

namespace client {

class EngineNotificationsContainer;
class GameDataController;
class GameEngineBridge;
class IEquipmentContext;
class IMainGameStateController;
class PlayerDataController;
class RunEnd;
class ScenesController;

class GameSyncNotificationHandler final : public platform::IInitializable, public platform::IDisposable {
 public:
  GameSyncNotificationHandler(EngineNotificationsContainer& engineNotifications, GameEngineBridge& gameEngineBridge,
                              PlayerDataController& playerData, const GameDataController& gameData,
                              const IEquipmentContext& equipment, IMainGameStateController& gameStateController,
                              const ScenesController& scenesController, const RunEnd& runEnd)
      : _engineNotifications(engineNotifications),
        _gameEngineBridge(gameEngineBridge),
        _playerData(playerData),
        _gameData(gameData),
        _equipment(equipment),
        _gameStateController(gameStateController),
        _scenesController(scenesController),
        _runEnd(runEnd) {}
  void Initialize() override;
  void Dispose() override;

 private:
  platform::Task<> RefreshBetweenSpins();
  platform::Task<> RefreshGameState();

  EngineNotificationsContainer& _engineNotifications;
  GameEngineBridge& _gameEngineBridge;
  PlayerDataController& _playerData;
  const GameDataController& _gameData;
  const IEquipmentContext& _equipment;
  IMainGameStateController& _gameStateController;
  const ScenesController& _scenesController;
  const RunEnd& _runEnd;
  platform::CancellationSource _waiting;  // a newer refresh takes the place of one that hasn't asked yet
  platform::Subscription _additions;
  platform::Subscription _levelUps;
};

}  // namespace client
