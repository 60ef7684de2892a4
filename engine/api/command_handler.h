// Handles every request in a run. The handler of a request is a function that does the work. There may also be a
// validator, which is a function that can refuse the request:
//
//   ResponseResultType ReviveStateValidator(const GameCommand<ReviveRequest>&, const GameOverInputState&);
//   void ReviveCommandHandler(GameCommand<ReviveRequest>&, GameOverInputState&, ReviveResponse&);
//
//   Reply<ReviveResponse> GameApi::Revive(ReviveRequest request) {
//     return GameCommandWrapper<ReviveCommandHandler, ReviveStateValidator>(_gameContainer, request);
//   }
//
// A handler that takes the input state by reference fails if the current state is of another type. A handler that takes
// a Ptr always runs, even without a run. It gets the state only if that has the right type.
//
// If a validator refuses, nothing changes. After a handler has run, the input state that it answered is removed, even
// if the result is not Ok. It stays only if the result is OkSameInputState or the handler has called KeepInputState().
// The run then moves on until it waits for an answer again, and the player and the run are stored.
#pragma once

#include <string_view>
#include <typeinfo>

#include "engine/api/game_api.h"
#include "engine/model/data_access/game_data_access.h"
#include "engine/model/requests/command.h"
#include "engine/model/run/input_queue.h"

namespace engine {

// Describes a handler without its types.
struct CommandSteps {
  std::string_view Signature;  // of a function template whose argument is the handler
  const std::type_info& InputStateType;
  bool ForceInputStateType;
  bool (*IsOfInputStateType)(const IGameInputState& state);
  // The state is absent if it has another type.
  ResponseResultType (*CanExecute)(const ICommand& command, platform::Ptr<IGameInputState> state);
  void (*ExecuteInternal)(ICommand& command, platform::Ptr<IGameInputState> state, BaseGameResponse& response);
};

// Returns false if the request has failed and was undone. The response then contains what had been filled in before.
platform::Task<bool> ExecuteCommand(const CommandSteps& steps, ICommand& command, BaseGameResponse& response);

namespace detail {

template <class State>
struct StateParameter;
template <class State>
struct StateParameter<State&> {
  using Type = State;
  static State& From(platform::Ptr<IGameInputState> state) { return static_cast<State&>(*state); }
};
template <class State>
struct StateParameter<platform::Ptr<State>> {
  using Type = State;
  static platform::Ptr<State> From(platform::Ptr<IGameInputState> state) { return static_cast<State*>(state.Get()); }
};

template <auto Handler>
constexpr std::string_view SignatureWith() {
  return __PRETTY_FUNCTION__;
}

template <auto Handler, auto Validator, class TRequest, class TState, class TResponse>
Reply<TResponse> RunHandler(IGameContainer& container, TRequest request,
                            void (*)(GameCommand<TRequest>&, TState, TResponse&)) {
  using State = StateParameter<TState>;
  static constexpr CommandSteps Steps{
      .Signature = SignatureWith<Handler>(),
      .InputStateType = typeid(typename State::Type),
      .ForceInputStateType = std::is_reference_v<TState>,
      .IsOfInputStateType = [](const IGameInputState& state) { return platform::Is<typename State::Type>(state); },
      .CanExecute =
          []([[maybe_unused]] const ICommand& command, [[maybe_unused]] platform::Ptr<IGameInputState> state) {
            if constexpr (std::is_null_pointer_v<decltype(Validator)>) {
              return ResponseResultType::Ok;
            } else {
              return Validator(static_cast<const GameCommand<TRequest>&>(command), State::From(state));
            }
          },
      .ExecuteInternal =
          [](ICommand& command, platform::Ptr<IGameInputState> state, BaseGameResponse& response) {
            Handler(static_cast<GameCommand<TRequest>&>(command), State::From(state),
                    static_cast<TResponse&>(response));
          }};

  auto response = platform::Make<TResponse>();
  auto& store = container.GetInstance<IGameDataAccess>();
  const platform::Ref<Player> player = store.GetPlayerState();
  GameCommand<TRequest> command(std::move(request), container, player ? store.GetCurrentlyActiveGame() : nullptr,
                                player, *response);
  co_return co_await ExecuteCommand(Steps, command, *response) ? response : Refusal<TResponse>();
}

}  // namespace detail

template <auto Handler, auto Validator = nullptr, class TRequest>
auto GameCommandWrapper(IGameContainer& container, TRequest request) {
  return detail::RunHandler<Handler, Validator>(container, std::move(request), Handler);
}

}  // namespace engine
