// The moments of a run at which popups may open.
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
  Entrance,  // when a run is opened, but not the tutorial's
  Last,
};

// One kind of popup that may be due. At each moment, steps are tried in the order in which they are appended to the
// run's scope.
class IPopupStep {
 public:
  virtual ~IPopupStep() = default;
  virtual PopupTurn Turn() const = 0;
  // Ends when its popup has closed, or at once if none is due.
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
  // Plays the engine's notifications about the run that have arrived since the last call.
  virtual platform::Task<> CheckAndHandleGameEngineNotification() = 0;
  virtual platform::Task<> HandleAllStagesClearedClientNotification() = 0;
};

class IDelayedHeroLevelUpCoordinator {
 public:
  virtual ~IDelayedHeroLevelUpCoordinator() = default;
  // The level-ups that still have to be shown and paid. Absent if there are none.
  virtual std::optional<HeroLevelUpProgressModel> TryGetHeroLevelUpProgressModel() const = 0;
  virtual platform::Task<> TryShowHeroLevelUpNotification(bool checkIsDelayed) = 0;
  virtual void DelayHeroLevelUpNotification() = 0;
  // True from each delay until the next celebration of a level-up begins.
  virtual platform::ReadOnlyReactiveProperty<bool> IsDelayingDisplay() const = 0;
};

}  // namespace client
