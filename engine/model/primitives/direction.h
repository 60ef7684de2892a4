#pragma once

#include <cstdint>

#include "platform/core/enumeration.h"

namespace engine {

// The eight neighbours of a cell, clockwise from the top.
enum class DirectionType : std::int32_t { Up, UpRight, Right, DownRight, Down, DownLeft, Left, UpLeft };
constexpr auto ValuesOf(DirectionType) {
  using enum DirectionType;
  return platform::Enumeration<Up, UpRight, Right, DownRight, Down, DownLeft, Left, UpLeft>;
}

}  // namespace engine
