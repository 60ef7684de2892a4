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
  _gameData.SetNewBoardSize(event->NewBoardSize);
  return DelaySeconds(_slotMachine.GrowTime());
}

Task<> CompletedRequiredStagesEventHandler::HandleInternal(Ref<const engine::CompletedRequiredStagesEvent>,
                                                           SpinContext&) {
  _engineNotificationsContainer.AddNotifications({Make<AllStagesClearedClientNotification>()});
  _signalBus.Fire(WorldClearedSignal{_gameData.WorldId().ToString(), _gameData.WorldName()});
  co_return;
}

}  // namespace client
