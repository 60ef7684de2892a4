// A value of any kind, for tables that content and handlers fill freely. Whole numbers are always 64-bit, so that one
// means the same before and after it was saved.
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
