// The stage is over and the loot goblin hasn't been caught: the player can buy more spins to catch it, or let it go. If
// those spins have been paid for already, the player isn't asked.
#pragma once

#include "client/run/machine/game_state_handler.h"
#include "engine/model/run/input_states.h"

namespace client {

class GameDataController;
class GameEngineBridge;
class OrderBook;
class ScenesController;

class LootGoblinEscapingStateHandler final : public GameStateHandler<engine::LootGoblinEscapingInputState> {
 public:
  struct Needs {
    ScenesController& Scenes;
    GameEngineBridge& Bridge;
    GameDataController& GameData;
    OrderBook& Orders;
  };
  explicit LootGoblinEscapingStateHandler(const Needs& needs) : _needs(needs) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  const Needs _needs;
};

}  // namespace client
