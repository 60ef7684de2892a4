// The engine sometimes changes the run by itself, for example when a new relic gives a pick, or when a relic gets a new
// level and its counter is reset. This class then loads the run again when no tab is open. If a pick is due, it
// replaces the wait for a spin.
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
  platform::CancellationSource _waiting;  // a newer refresh cancels one that is still waiting
  platform::Subscription _additions;
  platform::Subscription _levelUps;
};

}  // namespace client
