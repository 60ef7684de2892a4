// A date of UTC under one key of the preferences. It is saved with whatever saves them next.
#pragma once

#include <optional>
#include <string_view>

#include "platform/core/date_time.h"
#include "platform/device/preferences.h"

namespace client {

void StoreDate(platform::StoredKey key, platform::DateTime utc);
// Empty for a key that is missing, or holds something else.
std::optional<platform::DateTime> StoredDate(std::string_view key);

}  // namespace client
