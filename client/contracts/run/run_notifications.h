// The moments at which a run lets popups come between.
#pragma once

#include "platform/async/task.h"
#include "platform/reactive/subscription.h"

namespace client {

struct PopupMoment {
  bool IsGameEntrance = false;
  bool IsNewGameStart = false;
  bool DidStartFromAppLaunch = false;
  bool IsTournamentRestart = false;
};

class IInGameNotificationCoordinator {
 public:
  virtual ~IInGameNotificationCoordinator() = default;
  virtual platform::Task<> HandleInGamePopups(PopupMoment moment) = 0;
  virtual platform::Hold BlockImmediateNotifications() = 0;
};

class IGameEngineNotificationHandler {
 public:
  virtual ~IGameEngineNotificationHandler() = default;
  // Plays what the engine has told of the run since the last time.
  virtual platform::Task<> CheckAndHandleGameEngineNotification() = 0;
  virtual platform::Task<> HandleAllStagesClearedClientNotification() = 0;
};

class IDelayedHeroLevelUpCoordinator {
 public:
  virtual ~IDelayedHeroLevelUpCoordinator() = default;
  virtual platform::Task<> TryShowHeroLevelUpNotification(bool checkIsDelayed) = 0;
  virtual void DelayHeroLevelUpNotification() = 0;
};

}  // namespace client
