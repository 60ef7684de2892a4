// Decides when popups may open in a run. Only one opens at a time.
//
// The run calls this when it is opened, before a pick and before each spin. Immediate notifications come after these
// popups. They also come at other times, when no screen covers the board and no spin is being played, but never before
// the popups at the run's opening.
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
  struct Needs {
    const GameDataController& GameData;
    const EngineNotificationsContainer& Notifications;
    const ScenesController& Scenes;
    const SpinEventsController& SpinEvents;
    const TutorialGlobalData& Tutorial;
    TutorialGlobalEvents& TutorialEvents;
    ImmediateNotificationHandler& ImmediateNotification;
    std::span<IPopupStep* const> Steps;
  };

  // Injected after construction, because the steps need the run's main loop, which needs the coordinator.
  void Inject(const Needs& needs) { _needs = needs; }
  void Initialize() override;
  void Dispose() override;

  // If a step fails, that is reported, and the remaining steps are skipped. Only ScopeClosed reaches the caller.
  platform::Task<> HandleInGamePopups(PopupMoment moment) override;
  platform::Hold BlockImmediateNotifications() override { return _blockImmediateNotifications.Acquire(); }
  platform::ReadOnlyReactiveProperty<bool> IsBusy() const override { return _isBusy; }

 private:
  // The tutorial's lessons wait as well, because popups would cover what they point at.
  platform::Hold BecomeBusy();
  platform::Task<> ShowWhatIsDue(PopupMoment moment);
  platform::Task<> HandleEntrancePopups(PopupMoment moment);
  platform::Task<> RunSteps(PopupTurn turn, PopupMoment moment);
  bool MayShowNotifications() const;
  platform::Task<> TryShowNotifications();

  platform::Late<Needs> _needs;

  SharedResourceAccess _blockImmediateNotifications;
  platform::ReactiveProperty<bool> _isBusy{true};
  platform::CancellationSource _cancellationTokenSource;
  bool _hasArrivals = false;
  platform::Subscription _arrivals;
  platform::Subscription _occasions;
  platform::Subscription _leaving;
};

}  // namespace client
