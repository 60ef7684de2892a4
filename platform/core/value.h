// A value of any type, for tables that content and code can fill freely. Whole numbers always have 64 bits, so that
// they are the same after saving and loading.
#pragma once

#include <cstdint>
#include <string>
#include <variant>

#include "platform/core/date_time.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"

namespace platform {

using Value = std::variant<std::monostate, bool, std::int64_t, double, std::string, Guid, DateTime,
                           OrderedSet<std::int32_t>, Ref<Object>>;

}  // namespace platform
