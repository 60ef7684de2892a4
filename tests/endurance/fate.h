// Chance that follows from what the player owns. Whoever goes on from the same belongings then draws alike, also after
// a restart that has begun all other chance anew.
#pragma once

#include <cstddef>
#include <vector>

#include "platform/host/host.h"

namespace robot {
struct Tappable;
}

namespace endurance {

// Each request to the engine is decided by that.
platform::Game Fated(platform::Game game);

// One of those that would all do. Another, if the last has changed nothing.
class FatedChoice {
 public:
  std::size_t operator()(const std::vector<robot::Tappable>& choices);

 private:
  std::size_t _lastFate = 0;
  std::size_t _vainTries = 0;
};

}  // namespace endurance
