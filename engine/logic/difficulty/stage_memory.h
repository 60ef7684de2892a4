// Remembers how each spin of the present stage has begun, so that the stage can be played anew with one thing
// different. That tells what a foe has taken or a useless symbol has cost, whatever it does. It doesn't outlast the
// program.
#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/model/run/game.h"

namespace engine {

class LightWeightSpinContainerPool;
class Player;

class StageMemory final {
 public:
  explicit StageMemory(LightWeightSpinContainerPool& trials) : _trials(trials) {}

  // Before anything has happened in the spin.
  void Remember(const Game& run);

  const std::vector<platform::Ref<const Game>>& Spins() const { return _spins; }
  // What all of them bring in each of many tries, if each spin begins after such a change.
  std::vector<std::int64_t> PlayAnew(
      const Player& player, const std::function<void(Game&)>& change = [](Game&) {}) const;

 private:
  LightWeightSpinContainerPool& _trials;
  std::vector<platform::Ref<const Game>> _spins;
};

}  // namespace engine
