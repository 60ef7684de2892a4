// Shared by all routes of the stand-in server: refusing a request, and reading its data.
#pragma once

#include <string>
#include <string_view>

#include "engine/foundations/http_status.h"
#include "platform/core/json.h"

namespace sandbox {

using engine::HttpStatus;

// A route throws this to refuse a request. The answer then has this status. The route must not have changed anything
// before.
class Refusal : public platform::Exception {
 public:
  Refusal(int status, std::string reason) : Exception(std::move(reason)), Status(status) {}

  int Status;
};

inline void Require(bool condition, int status, std::string_view reason) {
  if (!condition) throw Refusal(status, std::string(reason));
}

// Refuses everything except JSON with exactly the members of T.
template <class T>
T ReadRequest(std::string_view json) {
  T request{};
  try {
    const auto problems = platform::ReadJson(json, platform::TypeOf<T>(), &request, platform::UnknownMembers::Report);
    if (!problems.empty()) throw Refusal(HttpStatus::BadRequest, problems[0].Path + ": " + problems[0].Message);
  } catch (const platform::JsonSyntaxError& error) {
    throw Refusal(HttpStatus::BadRequest, error.Message());
  }
  return request;
}

}  // namespace sandbox
