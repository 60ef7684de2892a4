// What every answer of the engine has. A refusal or a failure is an answer too, never an exception: its result says
// why, and its other members hold whatever had been filled by then.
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
  OkSameInputState,  // done, and the run still waits for an answer to the same question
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

class IResponse : public platform::Object {
 public:
  using NotificationList = AppendOnlyList<platform::Ref<INotification>>;

  ResponseResultType Result = ResponseResultType::Ok;
  platform::Ref<const PlayerDTO> Player;  // after the request

  NotificationList& Notifications() { return *_notifications; }
  const NotificationList& Notifications() const { return *_notifications; }

  // For an operation that had another do its work: takes that one's result, and shares its notifications from now on.
  void AdoptOutcomeOf(const IResponse& response);

 protected:
  IResponse() = default;

 private:
  std::shared_ptr<NotificationList> _notifications = std::make_shared<NotificationList>();
};

// An answer that says nothing but why not.
template <class TResponse>
platform::Ref<TResponse> Refusal(ResponseResultType result = ResponseResultType::Fail) {
  const auto response = platform::Make<TResponse>();
  response->Result = result;
  return response;
}

// ---- In a run

// Of an answer that shows the run as the request has left it. The first two are absent where there is none.
struct RunView : EventContainer {
  platform::Ref<IGameInputState> InputState;  // what the run waits for now
  platform::Ref<const GameDTO> Game;
  std::optional<GameResourcesDTO> Resources;
};

struct BaseGameResponse : IResponse, RunView {};

// ---- Outside a run

// By itself, the answer of an operation that has nothing more to tell.
struct BaseNonGameResponse : IResponse {};

// The status is one of HTTP, or 0 where no answer came.
ResponseResultType ResultOfStatusCode(std::int32_t statusCode);

// Of an operation whose work is a call to one of the game's servers.
template <class TSelf>
struct BaseUserFacingWebResponse : BaseNonGameResponse {
  std::int32_t StatusCode = 0;

  // `co_return Make<GetPlayerProfileResponse>()->WithRequestResult(404);`
  platform::Ref<TSelf> WithRequestResult(std::int32_t statusCode) {
    StatusCode = statusCode;
    Result = ResultOfStatusCode(statusCode);
    return platform::Ref<TSelf>(static_cast<TSelf*>(this));
  }
};

}  // namespace engine
