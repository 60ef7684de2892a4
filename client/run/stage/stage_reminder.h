// Announces the next stage where the game was closed on the way to it, since nothing else of the stage's end comes
// again.
#pragma once

#include "client/integration/mirrors/notifications.h"
#include "platform/container/container.h"

namespace client {

class GameDataController;

class StageReminder final : public platform::IInitializable, public platform::IDisposable {
 public:
  StageReminder(EngineNotificationsContainer& notifications, const GameDataController& gameData)
      : _notifications(notifications), _gameData(gameData) {}
  void Initialize() override;
  void Dispose() override;

 private:
  EngineNotificationsContainer& _notifications;
  const GameDataController& _gameData;
  platform::Ref<IImmediateNotification> _notification;  // goes with the run, shown or not
};

}  // namespace client
