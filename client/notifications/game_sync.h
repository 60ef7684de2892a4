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
  struct Needs {
    EngineNotificationsContainer& Notifications;
    GameEngineBridge& Bridge;
    PlayerDataController& PlayerData;
    const GameDataController& GameData;
    const IEquipmentContext& Equipment;
    IMainGameStateController& Loop;
    const ScenesController& Scenes;
    const RunEnd& End;
  };
  explicit GameSyncNotificationHandler(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override;

 private:
  platform::Task<> RefreshBetweenSpins();
  platform::Task<> RefreshGameState();

  const Needs _needs;
  platform::CancellationSource _waiting;  // a newer refresh cancels one that is still waiting
  platform::Subscription _additions;
  platform::Subscription _levelUps;
};

}  // namespace client
