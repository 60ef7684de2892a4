#pragma once

#include <cstddef>
#include <functional>

#include "engine/model/enumerations/run_types.h"

namespace engine {

// A player has one current run for each hero and mode.
struct HeroAndGameMode {
  HeroType Hero;
  GameModeType Mode;

  friend bool operator==(const HeroAndGameMode&, const HeroAndGameMode&) = default;
};

}  // namespace engine

template <>
struct std::hash<engine::HeroAndGameMode> {
  std::size_t operator()(const engine::HeroAndGameMode& key) const noexcept {
    return static_cast<std::size_t>(key.Hero) << 8 ^ static_cast<std::size_t>(key.Mode);
  }
};
