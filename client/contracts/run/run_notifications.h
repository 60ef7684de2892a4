// The moments at which a run lets popups come between.
#pragma once

#include <cstdint>
#include <optional>

#include "client/contracts/screens/hero_level_up.h"
#include "platform/async/task.h"
#include "platform/reactive/property.h"

namespace client {

struct PopupMoment {
  bool IsGameEntrance = false;
  bool DidStartFromAppLaunch = false;
  bool IsTournamentRestart = false;
};

enum class PopupTurn : std::uint8_t {
  First,
  Entrance,  // only when a run is entered, and never the tutorial's
  Last,
};

// One kind of popup that the player may be owed. Those of a turn come in the order in which they are appended to the
// run's scope.
class IPopupStep {
 public:
  virtual ~IPopupStep() = default;
  virtual PopupTurn Turn() const = 0;
  // Ends when its popup has gone, or at once.
  virtual platform::Task<> TryShow(PopupMoment moment) = 0;
};

class IInGameNotificationCoordinator {
 public:
  virtual ~IInGameNotificationCoordinator() = default;
  virtual platform::Task<> HandleInGamePopups(PopupMoment moment) = 0;
  virtual platform::Hold BlockImmediateNotifications() = 0;
  virtual platform::ReadOnlyReactiveProperty<bool> IsBusy() const = 0;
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
  // What waits to be shown and paid; absent for nothing.
  virtual std::optional<HeroLevelUpProgressModel> TryGetHeroLevelUpProgressModel() const = 0;
  virtual platform::Task<> TryShowHeroLevelUpNotification(bool checkIsDelayed) = 0;
  virtual void DelayHeroLevelUpNotification() = 0;
  // From each delay until a level-up is being celebrated.
  virtual platform::ReadOnlyReactiveProperty<bool> IsDelayingDisplay() const = 0;
};

}  // namespace client
