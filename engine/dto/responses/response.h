// The common part of all answers. Refusals and errors are answers too, and never exceptions: the result says what
// happened, and the other members contain what had been filled in before.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "engine/dto/resources_dto.h"
#include "engine/model/events/event_container.h"
#include "engine/model/primitives/append_only_list.h"
#include "platform/core/enumeration.h"
#include "platform/core/ref.h"

namespace engine {

class IGameInputState;
class INotification;
struct GameDTO;
struct PlayerDTO;

enum class ResponseResultType : std::int32_t {
  Ok,
  Fail,
  InternalError,
  NotEnoughCurrency,
  ForceUpdateClient,
  OkSameInputState,  // successful, but the run still waits for an answer to the same question
  NotEnoughRemoveTokens,
  NotFound,
  TimeOut,
  UnAuthenticated,
  Unauthorized,
};
constexpr auto ValuesOf(ResponseResultType) {
  using enum ResponseResultType;
  return platform::Enumeration<Ok, Fail, InternalError, NotEnoughCurrency, ForceUpdateClient, OkSameInputState,
                               NotEnoughRemoveTokens, NotFound, TimeOut, UnAuthenticated, Unauthorized>;
}
constexpr bool IsSuccess(ResponseResultType result) {
  return result == ResponseResultType::Ok || result == ResponseResultType::OkSameInputState;
}

class IResponse : public platform::Object {
 public:
  using NotificationList = AppendOnlyList<platform::Ref<INotification>>;

  ResponseResultType Result = ResponseResultType::Ok;
  platform::Ref<const PlayerDTO> Player;  // after the request

  NotificationList& Notifications() { return *_notifications; }
  const NotificationList& Notifications() const { return *_notifications; }

  // For an operation that calls another one for its work: takes over the result of that one, and shares its
  // notifications from now on.
  void AdoptOutcomeOf(const IResponse& response);

 protected:
  IResponse() = default;

 private:
  std::shared_ptr<NotificationList> _notifications = std::make_shared<NotificationList>();
};

// An answer that only contains the result.
template <class TResponse>
platform::Ref<TResponse> Refusal(ResponseResultType result = ResponseResultType::Fail) {
  const auto response = platform::Make<TResponse>();
  response->Result = result;
  return response;
}

// ---- In a run

// For answers that show the run after the request. The first two members are absent if there is no run.
struct RunView : EventContainer {
  platform::Ref<IGameInputState> InputState;  // the run's current question
  platform::Ref<const GameDTO> Game;
  std::optional<GameResourcesDTO> Resources;
};

struct BaseGameResponse : IResponse, RunView {};

// ---- Outside a run

// Also the answer of operations that return nothing else.
struct BaseNonGameResponse : IResponse {};

// `statusCode` is an HTTP status, or 0 if there was no answer.
ResponseResultType ResultOfStatusCode(std::int32_t statusCode);

// For operations that call one of the game's servers.
template <class TSelf>
struct BaseUserFacingWebResponse : BaseNonGameResponse {
  std::int32_t StatusCode = 0;

  // For example: `co_return Make<GetPlayerProfileResponse>()->WithRequestResult(404);`
  platform::Ref<TSelf> WithRequestResult(std::int32_t statusCode) {
    StatusCode = statusCode;
    Result = ResultOfStatusCode(statusCode);
    return platform::Ref<TSelf>(static_cast<TSelf*>(this));
  }
};

}  // namespace engine
