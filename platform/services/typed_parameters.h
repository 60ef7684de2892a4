// The parameters of an event, with the few types that analytics services support.
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace platform {

using TypedValue = std::variant<bool, std::int64_t, double, std::string>;
using TypedParameters = std::vector<std::pair<std::string, TypedValue>>;

}  // namespace platform
