// Decides when the popups that the game owes the player may come into a run, one at a time.
//
// The run asks for them at its entrance, which has room for a greeting, before a pick and before each spin. What else
// is to be shown at once follows then, and also comes by itself whenever nothing is on the screen or in play; but none
// of it before the entrance is over.
#pragma once

#include "client/contracts/run/run_notifications.h"
#include "client/utils/data/shared_resource_access.h"
#include "platform/async/cancellation.h"
#include "platform/container/container.h"

namespace client {

class EngineNotificationsContainer;
class GameDataController;
class Greetings;
class ImmediateNotificationHandler;
class ScenesController;
class SpinEventsController;
class TutorialGlobalData;
class TutorialGlobalEvents;

class InGameNotificationCoordinatorController final : public IInGameNotificationCoordinator,
                                                      public platform::IInitializable,
                                                      public platform::IDisposable {
 public:
  InGameNotificationCoordinatorController(const GameDataController& gameData,
                                          const EngineNotificationsContainer& notificationContainer,
                                          const ScenesController& scenesController,
                                          const SpinEventsController& spinEventsController,
                                          const TutorialGlobalData& tutorialGlobalData,
                                          TutorialGlobalEvents& tutorialGlobalEvents, Greetings& greetings)
      : _gameData(gameData),
        _notificationContainer(notificationContainer),
        _scenesController(scenesController),
        _spinEventsController(spinEventsController),
        _tutorialGlobalData(tutorialGlobalData),
        _tutorialGlobalEvents(tutorialGlobalEvents),
        _greetings(greetings) {}
  // Not by constructor, since this leads back to the run's loop, which asks for the coordinator.
  void Inject(ImmediateNotificationHandler& immediateNotificationHandler) {
    _immediateNotificationHandler = immediateNotificationHandler;
  }
  void Initialize() override;
  void Dispose() override;

  // A greeting that fails is reported, and ends the flow. Only the closing of the scene reaches the caller.
  platform::Task<> HandleInGamePopups(PopupMoment moment) override;
  platform::Hold BlockImmediateNotifications() override { return _blockImmediateNotifications.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> IsBusy() const override { return _isBusy; }

 private:
  // Lessons wait as well, since popups would cover what they point at.
  platform::Hold BecomeBusy();
  platform::Task<> HandleEntrancePopups(PopupMoment moment);
  bool MayShowNotifications() const;
  platform::Task<> TryShowNotifications();

  const GameDataController& _gameData;
  const EngineNotificationsContainer& _notificationContainer;
  const ScenesController& _scenesController;
  const SpinEventsController& _spinEventsController;
  const TutorialGlobalData& _tutorialGlobalData;
  TutorialGlobalEvents& _tutorialGlobalEvents;
  Greetings& _greetings;
  platform::Ptr<ImmediateNotificationHandler> _immediateNotificationHandler;

  SharedResourceAccess _blockImmediateNotifications;
  platform::ReactiveProperty<bool> _isBusy{true};
  platform::CancellationSource _cancellationTokenSource;
  bool _hasArrivals = false;
  platform::Subscription _arrivals;
  platform::Subscription _occasions;
  platform::Subscription _leaving;
};

}  // namespace client
