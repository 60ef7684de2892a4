#include "client/notifications/game_sync.h"

#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/entity_instances.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/machine/game_state_handler.h"
#include "client/run/machine/run_end.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/dto/responses/run_responses.h"
#include "engine/model/notifications/run.h"
#include "engine/model/run/input_states.h"
#include "platform/reactive/await.h"

namespace client {

void GameSyncNotificationHandler::Initialize() {
  _additions = _needs.Notifications.Notifications().ObserveAdd().Subscribe([this](const auto& added) {
    if (_needs.GameData.IsInTutorial().Value() || !platform::Is<engine::RefreshStateNotification>(*added.Value)) return;
    _needs.Notifications.RemoveNotification(added.Value);
    RefreshGameState().Forget();
  });
  _levelUps = _needs.Equipment.Owned().ObserveReplace().Subscribe([this](const auto& relic) {
    if (relic.NewValue->EquipmentLevelIndex() != relic.OldValue->EquipmentLevelIndex()) RefreshBetweenSpins().Forget();
  });
}

void GameSyncNotificationHandler::Dispose() {
  _additions.Dispose();
  _levelUps.Dispose();
}

// Waits for the next spin, because a refresh while a spin is being played would reveal its result.
platform::Task<> GameSyncNotificationHandler::RefreshBetweenSpins() {
  co_await platform::WhenTrue(_needs.Loop.IsWaitingForSpinClick());
  co_await RefreshGameState();
}

platform::Task<> GameSyncNotificationHandler::RefreshGameState() {
  std::exchange(_waiting, {}).Cancel();
  co_await platform::WhenFalse(_needs.Scenes.IsAnyNavBarSceneOpened(), _waiting.Token());
  const auto response = co_await _needs.Bridge.RequestRefreshGameState();
  const bool isRunGone = !_additions;
  if (isRunGone || !ApplyPlayerAndRun(*response, _needs.PlayerData)) co_return;

  const InputState next = response->InputState;
  const bool isPick = next.As<engine::EntityPickInputState>() || next.As<engine::PreRelicPickInputState>();
  // Does nothing if the player has ended the run and opens chests on the page after it.
  if (!isPick || _needs.End.IsTaken()) co_return;
  if (_needs.Loop.IsWaitingForSpinClick().Value()) co_return _needs.Loop.InterruptPreSpinInputState(next);
  // After a spin that is under way, the pick comes by itself. But if popups are open before a spin, the engine would
  // refuse that spin, so the state is refreshed when they have closed.
  co_await platform::WhenTrue(_needs.Loop.IsWaitingForSpinClick(), _waiting.Token());
  co_await RefreshGameState();
}

}  // namespace client
