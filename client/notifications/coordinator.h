// Decides when the popups that the game owes the player may come into a run, one at a time.
//
// The run asks for them at its entrance, before a pick and before each spin. Immediate notifications follow those, and
// also come by themselves whenever nothing else is on the screen or in play; but none before the entrance is over.
#pragma once

#include <span>

#include "client/contracts/run/run_notifications.h"
#include "client/utils/data/shared_resource_access.h"
#include "platform/async/cancellation.h"
#include "platform/container/container.h"

namespace client {

class EngineNotificationsContainer;
class GameDataController;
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
                                          TutorialGlobalEvents& tutorialGlobalEvents)
      : _gameData(gameData),
        _notificationContainer(notificationContainer),
        _scenesController(scenesController),
        _spinEventsController(spinEventsController),
        _tutorialGlobalData(tutorialGlobalData),
        _tutorialGlobalEvents(tutorialGlobalEvents) {}
  // Not by constructor, since these lead back to the run's loop, which asks for the coordinator.
  void Inject(ImmediateNotificationHandler& immediateNotificationHandler, std::span<IPopupStep* const> steps) {
    _immediateNotificationHandler = immediateNotificationHandler;
    _steps = steps;
  }
  void Initialize() override;
  void Dispose() override;

  // A step that fails is reported, and ends the flow. Only the closing of the scene reaches the caller.
  platform::Task<> HandleInGamePopups(PopupMoment moment) override;
  platform::Hold BlockImmediateNotifications() override { return _blockImmediateNotifications.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> IsBusy() const override { return _isBusy; }

 private:
  // Lessons wait as well, since popups would cover what they point at.
  platform::Hold BecomeBusy();
  platform::Task<> ShowWhatIsDue(PopupMoment moment);
  platform::Task<> HandleEntrancePopups(PopupMoment moment);
  platform::Task<> RunSteps(PopupTurn turn, PopupMoment moment);
  bool MayShowNotifications() const;
  platform::Task<> TryShowNotifications();

  const GameDataController& _gameData;
  const EngineNotificationsContainer& _notificationContainer;
  const ScenesController& _scenesController;
  const SpinEventsController& _spinEventsController;
  const TutorialGlobalData& _tutorialGlobalData;
  TutorialGlobalEvents& _tutorialGlobalEvents;
  platform::Ptr<ImmediateNotificationHandler> _immediateNotificationHandler;
  std::span<IPopupStep* const> _steps;

  SharedResourceAccess _blockImmediateNotifications;
  platform::ReactiveProperty<bool> _isBusy{true};
  platform::CancellationSource _cancellationTokenSource;
  bool _hasArrivals = false;
  platform::Subscription _arrivals;
  platform::Subscription _occasions;
  platform::Subscription _leaving;
};

}  // namespace client
