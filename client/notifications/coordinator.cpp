/*
 * Runs the popup steps in three groups and then passes on the immediate notifications, with one
 * busy flag that keeps the two from overlapping. A call from the run goes through both parts;
 * changes in the notifications, the tabs, the tutorial or the block start only the second. The
 * flag is true from construction, so no notification gets through until the entrance call has
 * ended its steps. One cancellation source ends both parts.
 */
#include "client/notifications/coordinator.h"

#include "client/events/game_events.h"
#include "client/integration/mirrors/game_data.h"
#include "client/notifications/immediate_notifications.h"
#include "client/run/machine/spin_events.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/ui/scenes/scenes_controller.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/task_extensions.h"
#include "platform/core/log.h"
#include "platform/reactive/await.h"

namespace client {
namespace {

using Coordinator = InGameNotificationCoordinatorController;
using platform::Task;

constexpr const char* CoordinatorClosed = "Closed InGameNotificationCoordinatorController";

}  // namespace

void Coordinator::Initialize() {
  _arrivals = _needs->Notifications.ImmediateNotifications().ObserveAdd().Subscribe(
      [this](const auto&) { _hasArrivals = true; });
  // A signal is only a reason to look again, since TryShowNotifications checks the conditions
  // itself. The end of a spin isn't among the signals, so what arrives during one waits for
  // another signal or for the run's next call.
  _occasions = MergeWithoutReturnValue(_needs->Notifications.ImmediateNotifications().ObserveAnyChange(),
                                       _needs->Scenes.IsAnyNavBarSceneOpened(), _needs->Tutorial.IsInTutorial(),
                                       _blockImmediateNotifications.OnSharedResourceAccessStatusChange())
                   .Subscribe([this] { TryShowNotifications().Forget(); });
  // Stops when the run closes. Its closing screens would otherwise make room for more popups, whose counters are
  // removed next.
  _leaving = EventBus::Subscribe<GameSceneUnLoaded>([this](const auto&) { _cancellationTokenSource.Cancel(); });
}

void Coordinator::Dispose() {
  _arrivals.Dispose();
  _occasions.Dispose();
  _leaving.Dispose();
  _cancellationTokenSource.Cancel();
}

Task<> Coordinator::HandleInGamePopups(PopupMoment moment) {
  try {
    // The entrance call must not wait for the flag. It is still true from construction, and only
    // the hold taken in ShowWhatIsDue sets it to false, so the wait would never end.
    if ((_isBusy.Value() && !moment.IsGameEntrance) || _needs->SpinEvents.IsPlayingEvents().Value()) {
      platform::Log::Error("InGameNotificationCoordinatorController is busy. not supposed to be called again.");
      while (_isBusy.Value() && !moment.IsGameEntrance) co_await platform::WhenFalse(_isBusy);
    }
    co_await ShowWhatIsDue(moment);
    co_await TryShowNotifications();
  } catch (const platform::CancelledException&) {
    platform::Log::Warning(CoordinatorClosed);
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  // Stands after the handlers, because a cancellation may already have been caught above or in
  // HandleEntrancePopups, or may only have made RunSteps pass over its steps.
  if (_cancellationTokenSource.IsCancelled()) throw platform::ScopeClosed();
}

platform::Hold Coordinator::BecomeBusy() {
  _isBusy.Set(true);
  platform::DisposalList end;
  end.Add(platform::Hold([this] { _isBusy.Set(false); }));
  end.Add(_needs->TutorialEvents.RequestDelayChestFTUE());
  return std::move(end).AsSubscription();
}

Task<> Coordinator::ShowWhatIsDue(PopupMoment moment) {
  // Lives until the last group has ended, so that TryShowNotifications, which comes next, finds
  // the flag false.
  const platform::Hold busy = BecomeBusy();
  co_await RunSteps(PopupTurn::First, moment);
  if (moment.IsGameEntrance && !_needs->GameData.IsInTutorial().Value()) co_await HandleEntrancePopups(moment);
  co_await RunSteps(PopupTurn::Last, moment);
}

// If a step fails, the other popups of the entrance are skipped, and the run goes on.
Task<> Coordinator::HandleEntrancePopups(PopupMoment moment) {
  try {
    co_await RunSteps(PopupTurn::Entrance, moment);
  } catch (const platform::CancelledException&) {
    platform::Log::Warning(CoordinatorClosed);
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
}

Task<> Coordinator::RunSteps(PopupTurn turn, PopupMoment moment) {
  for (IPopupStep* const step : _needs->Steps) {
    if (step->Turn() != turn || _cancellationTokenSource.IsCancelled()) continue;
    co_await platform::AbandonOn(step->TryShow(moment), _cancellationTokenSource.Token());
  }
}

bool Coordinator::MayShowNotifications() const {
  return !_isBusy.Value() && !_needs->Scenes.IsAnyNavBarSceneOpenOrLoading() &&
         !_needs->SpinEvents.IsPlayingEvents().Value() && !_needs->Tutorial.IsInTutorial().Value() &&
         !_blockImmediateNotifications.IsUsed() && !_cancellationTokenSource.IsCancelled();
}

// Tries again after each pass, because notifications that arrive during a pass aren't in it.
Task<> Coordinator::TryShowNotifications() {
  do {
    if (!MayShowNotifications()) co_return;
    const platform::Hold busy = BecomeBusy();
    // Cleared before the pass, so that an arrival during it isn't lost. If B arrives while A is
    // shown, B's signal finds the flag busy and returns, but _hasArrivals is true again. The hold
    // ends with the loop's body, and a second pass takes B.
    _hasArrivals = false;
    const platform::CancellationToken token = _cancellationTokenSource.Token();
    co_await platform::AbandonOn(_needs->ImmediateNotification.HandleImmediateNotifications(token), token);
  } while (_hasArrivals);
}

}  // namespace client
