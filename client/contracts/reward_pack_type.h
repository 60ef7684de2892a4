// The looks of the chest that stands for several rewards in tournaments and the season pass.
#pragma once

#include <cstdint>

#include "platform/core/enumeration.h"

namespace client {

enum class RewardPackType : std::int32_t { Small, Medium, Big, BigBronze, BigSilver, BigGold };
constexpr auto ValuesOf(RewardPackType) {
  using enum RewardPackType;
  return platform::Enumeration<Small, Medium, Big, BigBronze, BigSilver, BigGold>;
}

}  // namespace client
