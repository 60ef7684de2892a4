// Handles every request outside a run. The work is done by a function, or by a member function of a service in the
// container. It takes the player and the request, and returns the response or a task for it:
//
//   Reply<BaseNonGameResponse> GameApi::ChangeHero(ChangeHeroRequest request) {
//     return NonGameCommandWrapper(_gameContainer, request, SelectHero);
//   }
//
// A function that needs services takes the container as its first parameter. The request lives until the task has
// ended. The player is always stored, even if the request was refused. Work that changes a run must store the run
// itself.
#pragma once

#include <functional>
#include <type_traits>

#include "engine/api/game_api.h"
#include "engine/foundations/debug.h"
#include "engine/model/context/game_context.h"

namespace engine {

class Player;

// Whether to upload the save after success. Use it for what the player has paid for, or would be sad to lose.
enum class SyncRemotely : bool { No, Yes };

// Returns nothing if the work has failed and was undone, and `unchanged` if the save says that it was done before.
Reply<IResponse> ExecuteNonGameCommand(IGameContainer& container, platform::Ref<IResponse> unchanged,
                                       std::function<Reply<IResponse>(Player&)> work, SyncRemotely shouldSyncRemotely);

// Sends the signals of a request, fills in the response and stores the player. Doesn't catch exceptions.
platform::Task<> CompleteAfterTheWork(IGameContainer& container, IResponse& response);

// Returns a context with the player and the player's last run. Without a player, the stored one is used.
GameContext ContextOfLastRun(IGameContainer& container, platform::Ptr<Player> player);

// Draws a reward of content, gives it to the player and returns it.
ConcreteRewards DrawAndGive(const IGameContext& context, const IPlayerReward& reward, bool shouldMultiply);

// Refuses a request that a correct client would not send, so the reason is logged as an error.
template <class TResponse>
platform::Ref<TResponse> Refusal(IDebug& debug, std::string_view why,
                                 ResponseResultType result = ResponseResultType::Fail) {
  debug.Log(why, DebugMessageType::Error);
  return Refusal<TResponse>(result);
}

namespace detail {

template <class Service, class Member, class TRequest>
auto Invoke(IGameContainer& container, Member Service::* operation, Player& player, const TRequest& request) {
  return (container.GetInstance<Service>().*operation)(player, request);
}
template <class Result, class TRequest>
Result Invoke(IGameContainer& container, Result (*operation)(IGameContainer&, Player&, const TRequest&), Player& player,
              const std::type_identity_t<TRequest>& request) {
  return operation(container, player, request);
}
template <class Result, class TRequest>
Result Invoke(IGameContainer&, Result (*operation)(Player&, const TRequest&), Player& player,
              const std::type_identity_t<TRequest>& request) {
  return operation(player, request);
}

template <class TResponse>
Reply<IResponse> Untyped(platform::Ref<TResponse> response) {
  return Reply<IResponse>::FromResult(std::move(response));
}
template <class TResponse>
Reply<IResponse> Untyped(Reply<TResponse> answer) {
  co_return co_await answer;
}

template <class TResponse>
TResponse ResponseOf(platform::Ref<TResponse>);
template <class TResponse>
TResponse ResponseOf(Reply<TResponse>);

template <class TResponse>
Reply<TResponse> Typed(Reply<IResponse> answer) {
  const platform::Ref<IResponse> response = co_await answer;
  co_return response ? response.As<TResponse>() : Refusal<TResponse>();
}

}  // namespace detail

template <class TRequest, class Operation>
auto NonGameCommandWrapper(IGameContainer& container, TRequest request, Operation operation,
                           SyncRemotely shouldSyncRemotely = SyncRemotely::No) {
  using Response = decltype(detail::ResponseOf(detail::Invoke(container, operation, std::declval<Player&>(), request)));
  auto work = [&container, operation, kept = std::move(request)](Player& player) {
    return detail::Untyped(detail::Invoke(container, operation, player, kept));
  };
  return detail::Typed<Response>(
      ExecuteNonGameCommand(container, platform::Make<Response>(), std::move(work), shouldSyncRemotely));
}

// For work that may create or replace the player, which are the login and adopting the server's save. The work
// therefore runs first. Nothing is undone, and exceptions reach the caller.
template <class TResponse>
Reply<TResponse> ExecuteAndThenInvokeCommandReceivedSignal(IGameContainer& container, Reply<TResponse> work) {
  const platform::Ref<TResponse> response = co_await work;
  co_await CompleteAfterTheWork(container, *response);
  co_return response;
}

}  // namespace engine
