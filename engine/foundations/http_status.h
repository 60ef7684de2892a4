#pragma once

#include <string>

namespace engine {

// The statuses that the game distinguishes.
struct HttpStatus {
  static constexpr int NoAnswer = 0;
  static constexpr int Ok = 200;
  static constexpr int NoContent = 204;
  static constexpr int BadRequest = 400;
  static constexpr int Unauthorized = 401;
  static constexpr int Forbidden = 403;
  static constexpr int NotFound = 404;
  static constexpr int Conflict = 409;
  static constexpr int Gone = 410;
  static constexpr int InternalServerError = 500;
  static constexpr int ServiceUnavailable = 503;
};

constexpr bool IsSuccessStatusCode(int statusCode) { return statusCode >= 200 && statusCode <= 299; }

// Returns a name for the log, for example "NotFound", or the number if there is no name.
std::string HttpStatusName(int statusCode);

}  // namespace engine
