// An engine of its own in which spins are tried out. It has all of the game's logic, its own random provider and
// store, and stand-ins that do nothing for whatever would reach beyond the run. One thread uses it at a time.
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
  // All that it has in common with the real engine. These outlive it, and several threads use them at once.
  struct SharedServices {
    IDebug& Debug;
    ITimeUtils& Time;
    GameMetadataController& Content;
    EntityUnlockedController& Unlocks;
  };

  // Throws when one of its services cannot be made.
  explicit LightWeightSpinContainer(const SharedServices& shared);

  // What the next spin gains with that seed and a stake of 1. The player and the run are only read: the spin works on
  // copies, so it leaves nothing behind that another spin could notice.
  std::int64_t ExecuteSpin(std::int32_t seed, const Player& player, const Game& game);

 private:
  void ForgetSpin();

  Inventory::Stock _stock;  // of the entities in the copies
};

}  // namespace engine
