// Reads and writes a UTC date under one key of the preferences. Doesn't save the preferences.
#pragma once

#include <optional>
#include <string_view>

#include "platform/core/date_time.h"
#include "platform/device/preferences.h"

namespace client {

void StoreDate(platform::StoredKey key, platform::DateTime utc);
// Absent if the key is missing or contains something else.
std::optional<platform::DateTime> StoredDate(std::string_view key);

}  // namespace client
