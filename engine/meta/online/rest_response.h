// The result of a call to one of the game's servers.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/foundations/http_status.h"
#include "platform/core/exception.h"

namespace engine {

struct RestResponse {
  std::int32_t StatusCode = HttpStatus::NoAnswer;
  std::string ErrorMessage;  // may be logged, because it contains neither the address nor the answer

  bool IsSuccessful() const { return IsSuccessStatusCode(StatusCode); }
};

template <class T>
struct RestResponseWith : RestResponse {
  std::optional<T> Data;  // only for a successful call whose data could be read completely

  const T& RequireData() const {
    if (!Data) throw platform::Exception(ErrorMessage);
    return *Data;
  }
};

}  // namespace engine
