/*
 * Goes through the engine's waiting notifications and removes each one it knows before acting on
 * it. A cleared last stage holds up the loop until the closing screen is done, while a goblin is
 * only passed on as an immediate notification that plays later. The run may close during such a
 * wait, so Dispose sets a flag that stops the loop.
 */
#include "client/notifications/engine_notifications.h"

#include "client/analytics/events/offers.h"
#include "client/contracts/run/goblin_arrival.h"
#include "client/integration/mirrors/game_data.h"
#include "client/reporting/analytics_manager.h"
#include "client/screens/run_end/run_finished_flow.h"
#include "client/state/store/free_chest_controller.h"
#include "client/state/store/order_book.h"
#include "engine/model/notifications/equipment.h"
#include "engine/model/notifications/run.h"

namespace client {
namespace {

class GoblinAppearedClientNotification final : public IImmediateNotification {
 public:
  explicit GoblinAppearedClientNotification(IGoblinArrival& arrival) : _arrival(arrival) {}

  platform::Task<bool> Handle(ScenesController&, InputState) override {
    // The arrival is held weakly and may be gone when this comes up; the result is true all the
    // same.
    if (_arrival) co_await _arrival->Play();
    co_return true;
  }

 private:
  platform::Weak<IGoblinArrival> _arrival;
};

}  // namespace

void GameEngineNotificationHandler::Dispose() {
  _isDisposed = true;
  for (const auto& goblin : _goblins) _needs.Notifications.RemoveImmediateNotification(goblin);
}

template <class T>
platform::Ref<T> GameEngineNotificationHandler::TakeIf(const platform::Ref<engine::INotification>& notification) {
  const platform::Ref<T> match = notification.As<T>();
  if (match) _needs.Notifications.RemoveNotification(notification);
  return match;
}

platform::Task<> GameEngineNotificationHandler::CheckAndHandleGameEngineNotification() {
  const auto waiting = _needs.Notifications.Notifications().Items();
  for (const auto& notification : waiting) {
    if (TakeIf<AllStagesClearedClientNotification>(notification)) {
      co_await HandleAllStagesClearedClientNotification();
    } else if (TakeIf<engine::NewFreeChestNotification>(notification)) {
      _needs.FreeChest.RefreshEngineData();
    } else if (TakeIf<engine::LootGoblinAppearedNotification>(notification)) {
      HandleGoblinAppearedNotification();
    } else {
      TakeIf<engine::NewStageStartedNotification>(notification);  // the mirrors have this information already
    }
    // If the run closes during the closing screen, the notification of the cleared stages is
    // already taken, but a chest notification behind it stays in the container.
    if (_isDisposed) co_return;
  }
}

platform::Task<> GameEngineNotificationHandler::HandleAllStagesClearedClientNotification() {
  if (_needs.GameData.IsInChallenge()) co_return;
  // Uses a grant to report this only once, because the closing screen comes again if the game is closed while it is
  // open.
  const Grant report("report of " + _needs.GameData.RunName());
  if (!_needs.Orders.IsServed(report)) _needs.Analytics.OnAllStagesFinished(_needs.RunAnalytics);
  // Must come before the screen. If the game is closed while that is open, the same run name gives
  // the same grant, which is then found served, and only the screen is repeated.
  _needs.Orders.MarkServed(report);
  co_await _needs.RunFinished.ShowRunFinished();
}

void GameEngineNotificationHandler::HandleGoblinAppearedNotification() {
  SendAnalytics(_needs.RunAnalytics, GoblinAppearEvent{});
  if (!_needs.GoblinArrival) return;
  // The reference is kept here as well as in the container, so that Dispose can withdraw it.
  _goblins.push_back(platform::Make<GoblinAppearedClientNotification>(*_needs.GoblinArrival));
  _needs.Notifications.AddImmediateNotification(_goblins.back());
}

}  // namespace client
