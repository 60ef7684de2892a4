// What the stand-in's routes have in common: how they refuse, and how they read what they are sent.
#pragma once

#include <string>
#include <string_view>

#include "engine/foundations/http_status.h"
#include "platform/core/json.h"

namespace sandbox {

using engine::HttpStatus;

// Thrown by a route, and answered with its status. The route has changed nothing by then.
class Refusal : public platform::Exception {
 public:
  Refusal(int status, std::string reason) : Exception(std::move(reason)), Status(status) {}

  int Status;
};

inline void Require(bool condition, int status, std::string_view reason) {
  if (!condition) throw Refusal(status, std::string(reason));
}

// Refuses all but JSON of exactly that shape.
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
