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
  struct Spin {
    platform::Ref<const Game> Run;  // before anything has happened in it
    std::int32_t Seed;              // of its board, and all that follows
    std::int32_t Stake;
    platform::OrderedMap<platform::Guid, std::int64_t> Taken = {};  // from the others, by whom, as the player was told
  };

  explicit StageMemory(LightWeightSpinContainerPool& trials) : _trials(trials) {}

  void Remember(const Game& run, std::int32_t seed, std::int32_t stake);
  void NoteTheft(const platform::Guid& robber, std::int64_t coins) { _spins.back().Taken[robber] += coins; }

  const std::vector<Spin>& Spins() const { return _spins; }
  std::int64_t TakenBy(const platform::Guid& robber) const;
  // What all of them would have brought on the very same boards, had such symbols done nothing.
  std::int64_t PlayAgainWithout(const platform::Guid& symbol, const Player& player) const;
  // What the stage brings with other dice, in each of many tries, if each spin begins after such a change. Where the
  // program was closed meanwhile, what the spins before that have brought stays as it was.
  std::vector<std::int64_t> PlayAnew(
      const Player& player, const std::function<void(Game&)>& change = [](Game&) {}) const;
  // What the last spin brings with the dice by which the player was told its chances.
  std::vector<std::int64_t> PlayLastSpinAnew(const Player& player) const;

 private:
  std::int64_t CoinsOfForgottenSpins() const;

  LightWeightSpinContainerPool& _trials;
  std::vector<Spin> _spins;
};

}  // namespace engine
