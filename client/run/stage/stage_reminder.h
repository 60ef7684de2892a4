// Announces the next stage if the game was closed before that stage could be announced, because the rest of the stage's
// end isn't shown again.
#pragma once

#include "client/integration/mirrors/notifications.h"
#include "platform/container/container.h"

namespace client {

class GameDataController;

class StageReminder final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    EngineNotificationsContainer& Notifications;
    const GameDataController& GameData;
  };
  explicit StageReminder(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override;

 private:
  const Needs _needs;
  platform::Ref<IImmediateNotification> _notification;  // withdrawn when the run closes, even if it wasn't shown
};

}  // namespace client
