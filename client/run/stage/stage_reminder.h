// Announces the next stage if the game was closed before that stage could be announced, because the rest of the stage's
// end isn't shown again.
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
  platform::Ref<IImmediateNotification> _notification;  // withdrawn when the run closes, even if it wasn't shown
};

}  // namespace client
