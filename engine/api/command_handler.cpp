/*
 * Runs one request of a run from the check of the input state to the storing of the player and the
 * run. The validator decides first, then the handler changes the run, the answered state leaves
 * the queue and the run moves on to its next question. Signals, notifications and the data for the
 * client follow, and storing comes last. An exception at any step ends in ExecuteCommand, which
 * aborts the transaction.
 */
#include "engine/api/command_handler.h"

#include <fmt/format.h>

#include "engine/api/transaction.h"
#include "engine/contracts/signals.h"
#include "engine/dto/game_dto.h"
#include "engine/dto/player_dto.h"
#include "engine/foundations/signals.h"
#include "engine/logic/run/game_dto_factory.h"
#include "engine/logic/run/game_state_controller.h"
#include "engine/meta/notification_service.h"
#include "engine/meta/player_dto_factory.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/type_name.h"

namespace engine {

using platform::Ref;
using platform::Task;

namespace {

Ref<IGameInputState> CurrentStateOf(const ICommand& command) {
  return command.Game() ? command.Game()->InputQueue.CurrentState() : nullptr;
}

// The signature ends in "[Handler = &engine::(anonymous namespace)::SpinCommandHandler]".
std::string_view HandlerNameOf(const CommandSteps& steps) {
  // For the ending above, the last ':' stands just before "SpinCommandHandler]", and the next line
  // cuts off the bracket. The '&' is there for a handler outside any namespace, as in "&Spin]".
  const std::string_view name = steps.Signature.substr(steps.Signature.find_last_of(":&") + 1);
  return name.substr(0, name.find(']'));
}

// Throws if there is no state or one of another type, because the handler gets a reference made by
// an unchecked cast.
void RequireInputState(const CommandSteps& steps, platform::Ptr<const IGameInputState> state) {
  const IGameInputState* const current = state.Get();
  if (current && steps.IsOfInputStateType(*current)) return;
  throw platform::Exception(fmt::format("Attempted to call {} while in state {}\ninstead of {}", HandlerNameOf(steps),
                                        current ? platform::FullTypeName(typeid(*current)) : "Null",
                                        platform::FullTypeName(steps.InputStateType)));
}

Task<> Execute(const CommandSteps& steps, ICommand& command, BaseGameResponse& response, Transaction& transaction) {
  auto& notifications = command.Get<NotificationService>();
  auto& signals = command.Get<GameSignalController>();
  if (steps.ForceInputStateType) RequireInputState(steps, CurrentStateOf(command));
  // Must be open before the signal is sent, so that notifications from its receivers belong to
  // this request.
  notifications.StartNotificationScope(command.Player());
  signals.SendSignal(CommandReceivedSignal{command});

  const Ref<IGameInputState> answered = CurrentStateOf(command);
  // A handler or validator that takes a Ptr gets null if the type differs. The state itself is
  // still held in `answered`, for the removal and the comparison below.
  const Ref<IGameInputState> typed = answered && steps.IsOfInputStateType(*answered) ? answered : nullptr;
  response.Result = steps.CanExecute(command, typed);
  if (response.Result != ResponseResultType::Ok) {
    // The scope stays open, so its notifications are sent with the next answer.
    response.InputState = typed;
    co_return;
  }

  // A repeated grant skips the handler and keeps the input state, so the question isn't used up by
  // a request that does nothing.
  transaction.IsRepeated() ? command.KeepInputState() : steps.ExecuteInternal(command, typed, response);
  // Comes before the player is stored, so that the stored save contains the name of the grant.
  if (IsSuccess(response.Result)) transaction.RememberGrants();
  if (command.Game()) {
    if (answered && response.Result != ResponseResultType::OkSameInputState && !command.IsInputStateKept()) {
      command.Game()->InputQueue.Remove(*answered);
    }
    command.Get<GameStateController>().MoveOn(command);
  }
  // Read again, because MoveOn may have put another question at the front.
  response.InputState = CurrentStateOf(command);
  // The handler may have removed the last possible answer to the question.
  if (response.Result == ResponseResultType::OkSameInputState && response.InputState != answered) {
    response.Result = ResponseResultType::Ok;
  }
  response.Resources = GameResourcesDTO::Map(command.Player()->Resources);
  // A run has to wait for some answer, or the client could not continue it. Throwing here undoes
  // the request.
  if (command.Game() && !response.InputState) {
    throw platform::Exception("Input state is null at the end of command handler.");
  }

  signals.SendSignal(CommandHandledSignal{command, response});
  // Closed only after CommandHandledSignal, so that notifications from its receivers are still in
  // this response.
  notifications.SaveAndCloseScope(*command.Player(), response.Notifications());
  response.Game = co_await command.Get<GameDtoFactory>().Create(command);
  response.Player = co_await command.Get<PlayerDtoFactory>().Create(command);

  auto& store = command.Get<IGameDataAccess>();
  store.SetPlayerState(Ref<Player>(command.Player().Get()));
  if (command.Game()) store.SetGameState(Ref<Game>(command.Game().Get()));
}

}  // namespace

// A refusal by the validator also returns true, since the response then holds a valid result. Only
// an exception gives false.
Task<bool> ExecuteCommand(const CommandSteps& steps, ICommand& command, BaseGameResponse& response) {
  Transaction transaction(command.Container());
  try {
    co_await Execute(steps, command, response, transaction);
    co_return true;
  } catch (...) {
    transaction.Abort("failed to execute command with exception: ");
    co_return false;
  }
}

}  // namespace engine
