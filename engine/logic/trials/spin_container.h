// A separate engine for simulated spins. It has all of the game's logic, its own random provider and store, and
// services that do nothing in place of those with effects beyond the run. Only one thread may use it at a time.
#pragma once

#include <cstdint>

#include "engine/foundations/game_container.h"
#include "engine/model/run/inventory.h"

namespace engine {

class EntityUnlockedController;
class Game;
class GameMetadataController;
class IDebug;
class ITimeUtils;
class Player;

class LightWeightSpinContainer final : public IGameContainer {
 public:
  // The services that it shares with the real engine. They must outlive it, and several threads use them at once.
  struct SharedServices {
    IDebug& Debug;
    ITimeUtils& Time;
    GameMetadataController& Content;
    EntityUnlockedController& Unlocks;
  };

  // Throws if one of its services cannot be created.
  explicit LightWeightSpinContainer(const SharedServices& shared);

  // Returns what the next spin gains with that seed and a stake of 1. The spin works on copies of the player and the
  // run, so it has no effect on other spins.
  std::int64_t ExecuteSpin(std::int32_t seed, const Player& player, const Game& game);

 private:
  void ForgetSpin();

  Inventory::Stock _stock;  // stores entities for reuse in the copies
};

}  // namespace engine
