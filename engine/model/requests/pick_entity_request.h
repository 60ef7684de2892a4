#pragma once

#include <cstdint>

#include "platform/core/enumeration.h"

namespace engine {

enum class PickActionType : std::int32_t { Pick, Skip, AutoSkip, Reroll, RerollWithRv };
constexpr auto ValuesOf(PickActionType) {
  using enum PickActionType;
  return platform::Enumeration<Pick, Skip, AutoSkip, Reroll, RerollWithRv>;
}

// The player's answer to a picker.
struct PickEntityRequest {
  PickActionType ActionType = PickActionType::Pick;
  std::int32_t PickedIndex = 0;  // among the options
};

}  // namespace engine
