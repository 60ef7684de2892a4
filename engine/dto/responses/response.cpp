/*
 * Carries outcomes across boundaries: from one operation's answer to another's, and from an HTTP
 * status to a ResponseResultType.
 */
#include "engine/dto/responses/response.h"

#include "engine/foundations/http_status.h"

namespace engine {

void IResponse::AdoptOutcomeOf(const IResponse& response) {
  Result = response.Result;
  // Replaces this answer's list instead of appending to it, so notifications added here before the
  // call are lost. Player is not taken over.
  _notifications = response._notifications;
}

ResponseResultType ResultOfStatusCode(std::int32_t statusCode) {
  using enum ResponseResultType;
  if (IsSuccessStatusCode(statusCode)) return Ok;
  switch (statusCode) {
    case 401:
      return Unauthorized;
    case 403:
      return UnAuthenticated;
    case 404:
      return NotFound;
    // A missing answer is treated like a timeout reported by the server.
    case 0:
    case 408:
      return TimeOut;
    default:
      return Fail;
  }
}

}  // namespace engine
