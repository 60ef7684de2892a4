/*
 * Carries out two events that concern the whole run. A new board size goes to the game data, and
 * completed stages are announced by a notification and a signal, without a wait.
 */
#include "client/run/playback/run_events.h"

#include "client/events/signals.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/run/board/slot_machine.h"
#include "client/utils/async/async_task_utils.h"
#include "platform/reactive/signal_bus.h"

namespace client {

using namespace platform;

Task<> BoardSizeChangedEventHandler::HandleInternal(Ref<const engine::BoardSizeChangedEvent> event, SpinContext&) {
  _needs.GameData.SetNewBoardSize(event->NewBoardSize);
  // Starts after the new size is set and keeps the next event back for as long as the machine says
  // that growing takes.
  return DelaySeconds(_needs.Machine.GrowTime());
}

Task<> CompletedRequiredStagesEventHandler::HandleInternal(Ref<const engine::CompletedRequiredStagesEvent>,
                                                           SpinContext&) {
  _needs.Notifications.AddNotifications({Make<AllStagesClearedClientNotification>()});
  _needs.Signals.Fire(WorldClearedSignal{_needs.GameData.WorldId().ToString(), _needs.GameData.WorldName()});
  co_return;
}

}  // namespace client
