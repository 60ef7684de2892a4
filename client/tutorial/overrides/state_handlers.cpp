#include "client/tutorial/overrides/state_handlers.h"

#include <fmt/format.h>

#include "client/analytics/events/data_movement.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/run/game_controller.h"
#include "client/contracts/screens/chests.h"
#include "client/events/signals.h"
#include "client/infra/requests/response_validity.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/answers.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/controls/spin_button_animator.h"
#include "client/run/machine/run_end.h"
#include "client/run/machine/spin_button.h"
#include "client/run/relics/pre_relic_handler.h"
#include "client/run/relics/slot_unlocks.h"
#include "client/screens/picker/pick_handler.h"
#include "client/screens/run_end/run_ended_screen.h"
#include "client/state/store/deliveries.h"
#include "client/state/store/orders.h"
#include "client/state/tutorial/tutorial_global_data.h"
#include "client/state/tutorial/tutorial_global_events.h"
#include "client/utils/async/pause.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/dto/premium_shop_dto.h"
#include "engine/dto/progress_dto.h"
#include "platform/reactive/await.h"
#include "platform/reactive/signal_bus.h"

namespace client {

using namespace platform;

bool TutorialPickGameStateHandler::IsToSkip() const {
  return _pickersToSkips && std::ranges::any_of(*_pickersToSkips, [this](TutorialStepKey key) {
           return TutorialHelper::CheckState(_needs.PlayerData, _needs.GameData, key) ==
                  TutorialShouldShowStateType::OnTime;
         });
}

Task<InputState> TutorialPickGameStateHandler::Handle(InputState state) {
  co_await WaitUntil([this] { return _pickersToSkips.has_value(); });
  _showPickObservable.OnNext(state);
  if (IsToSkip()) co_return co_await Skip();

  const InputState next = co_await _needs.Usual.Handle(state);
  _picked.OnNext(std::pair(state, next));
  co_return next;
}

Task<InputState> TutorialPickGameStateHandler::Skip() {
  const auto answer = co_await _needs.Bridge.PickEntity({engine::PickActionType::Skip, 0});
  if (IsValidResponse(answer->Result)) {
    _needs.GameData.SetNewGameData(answer->Game, answer->Resources ? &*answer->Resources : nullptr);
  }
  co_return answer->InputState;
}

Task<InputState> TutorialPreRelicInputStateHandler::Handle(InputState state) {
  const std::int64_t run = _needs.PlayerData.RunNumber();
  if (run == 1) return ProceedToNextInputState();
  if (run == 2) return PresentTheFirstSlot();
  CrashlyticsBridge::LogException(
      fmt::format(" Unexpected number of games played in tutorial: {0}. Expected 1 or 2.", run));
  return _needs.Usual.Handle(std::move(state));
}

Task<InputState> TutorialPreRelicInputStateHandler::PresentTheFirstSlot() {
  co_await UnlessClosed(_needs.SlotUnlocks.Announce({0}, /*isHeroSlotUnlocked=*/true));
  const Hold look = _needs.SpinButton.SetButtonState(ButtonStateType::PreRelic);
  // Shows the finger only when the button accepts presses again.
  co_await Pause(SpinButtonAnimatorController::SecondsOfOpening);
  {
    const Hold pressable = _needs.SpinButton.EnablePressingSpinButton();
    co_await AwaitFirstValue(_needs.Signals.GetStream<SpinButtonClickedSignal>());
  }
  co_return co_await ProceedToNextInputState();
}

Task<InputState> TutorialPreRelicInputStateHandler::ProceedToNextInputState() {
  const auto answer = co_await _needs.Bridge.ProcessPreRelicPickState();
  ApplyPlayerAndRun(*answer, _needs.PlayerData);
  co_return answer->InputState;
}

Task<InputState> TutorialGameOverInputStateHandler::Handle(InputState) {
  const RunEndedModel model = _needs.EndModels.Create();
  const std::int64_t run = _needs.PlayerData.RunNumber();
  // The engine would treat a third run here as one in the hero's first world, and would take its two stages for that
  // whole world.
  const bool goesAgain = !model.IsVictory() && run == 1;

  const Hold end = _needs.End.Take();
  if (!end) co_return nullptr;
  co_await ShowRunFinishedScreen(_needs.Scenes, model);
  _needs.TutorialEvents.OnRunFinishedContinueInputClicked();
  if (!model.IsVictory()) co_await UnlessClosed(GiveTheParcel());
  co_await _needs.Runs.StartNewGame({.ToHandleGameOver = true, .RestartSecondTutorialRun = goesAgain});
  co_return nullptr;
}

Task<> TutorialGameOverInputStateHandler::GiveTheParcel() {
  // If the game was closed while the chest was open, this is reached again.
  const auto opened = _needs.PlayerData.Progress().Value()->StatisticsTracker.GetTotalAmountOfChestOpened();
  if (opened >= _needs.PlayerData.RunNumber()) co_return;

  const Guid chest = _needs.Tutorial.TutorialFailRunChestId.value();
  const Goods goods{
      .Chests = {{chest, 1}},
      .SourceType = static_cast<std::int32_t>(AnalyticPlayerDataMovementSourceType::FailedFirstRunInTutorial),
      .SourceName = "TutorialFailedRun"};
  co_await UnlessClosed(
      _needs.Deliveries.Give(Make<Order>(Grant("consolation for " + _needs.GameData.RunName()), goods)));
  co_await UnlessClosed(
      ShowGatchaScene(_needs.Scenes, chest, /*onlyIfHasFree=*/true, /*isHeroUnlockedGiftChest=*/true));
}

}  // namespace client
