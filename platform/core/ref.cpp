#include "platform/core/ref.h"

#include <string_view>

#include "platform/core/exception.h"

namespace platform {

void ThrowAbsent(const char* signature) {
  // The text ends with "[T = engine::Game]".
  std::string_view type = signature;
  type = type.substr(type.rfind("T = ") + 4);
  type.remove_suffix(1);
  throw Exception(std::string(type) + " is absent");
}

}  // namespace platform
