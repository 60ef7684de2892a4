#pragma once

#include <cstdint>

#include "platform/reactive/property.h"

namespace client {

// Decreases by one in every second of real time, down to 0.
platform::ReadOnlyReactiveProperty<std::int32_t> CreateCountDown(std::int32_t seconds);

}  // namespace client
