#pragma once

#include <cstdint>

#include "platform/reactive/property.h"

namespace client {

// Goes down by one every real second, and stays at 0.
platform::ReadOnlyReactiveProperty<std::int32_t> CreateCountDown(std::int32_t seconds);

}  // namespace client
