// Random numbers that depend only on what the player owns. Two players with the same belongings make the same choices
// and get the same results, even if one of them has restarted the game, which resets all other random numbers.
#pragma once

#include <cstddef>
#include <vector>

#include "platform/host/host.h"

namespace robot {
struct Tappable;
}

namespace endurance {

// Seeds the engine's random numbers in this way before each request.
platform::Game Fated(platform::Game game);

// Chooses one of several possible taps. If the last one has changed nothing, it chooses another.
class FatedChoice {
 public:
  std::size_t operator()(const std::vector<robot::Tappable>& choices);

 private:
  std::size_t _lastFate = 0;
  std::size_t _vainTries = 0;
};

}  // namespace endurance
