/*
 * Turns an HTTP status into text for the log. A search through a fixed table gives the name, and a
 * status without an entry is written as its number, so the result is never empty.
 */
#include "engine/foundations/http_status.h"

#include <utility>

namespace engine {

std::string HttpStatusName(int statusCode) {
  // Being static constexpr, the table is built at compile time and not on each call. Codes should
  // stay unique, because the search stops at the first match and a second entry for the same code
  // would never be reached.
  static constexpr std::pair<int, const char*> names[] = {{200, "OK"},
                                                          {201, "Created"},
                                                          {202, "Accepted"},
                                                          {204, "NoContent"},
                                                          {301, "MovedPermanently"},
                                                          {302, "Found"},
                                                          {304, "NotModified"},
                                                          {400, "BadRequest"},
                                                          {401, "Unauthorized"},
                                                          {403, "Forbidden"},
                                                          {404, "NotFound"},
                                                          {405, "MethodNotAllowed"},
                                                          {406, "NotAcceptable"},
                                                          {407, "ProxyAuthenticationRequired"},
                                                          {408, "RequestTimeout"},
                                                          {409, "Conflict"},
                                                          {410, "Gone"},
                                                          {413, "RequestEntityTooLarge"},
                                                          {415, "UnsupportedMediaType"},
                                                          {422, "UnprocessableEntity"},
                                                          {429, "TooManyRequests"},
                                                          {500, "InternalServerError"},
                                                          {501, "NotImplemented"},
                                                          {502, "BadGateway"},
                                                          {503, "ServiceUnavailable"},
                                                          {504, "GatewayTimeout"},
                                                          {511, "NetworkAuthenticationRequired"}};
  // The search goes from the top and doesn't depend on the order of the entries. For 404 it passes
  // ten entries and returns the name in the eleventh, "NotFound".
  for (const auto& [code, name] : names) {
    if (code == statusCode) return name;
  }
  // Statuses outside of the table end here: 418 gives "418", and HttpStatus::NoAnswer gives "0".
  return std::to_string(statusCode);
}

}  // namespace engine
