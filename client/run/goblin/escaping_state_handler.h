// The stage is over and the goblin is still loose: who has paid the toll buys more spins to chase it, or lets it go.
// Spins that have been paid for already come without a question. Whoever has missed the toll has the run to save, and a
// free offer for that ahead: there it only says goodbye.
#pragma once

#include "client/run/machine/game_state_handler.h"
#include "engine/model/run/input_states.h"

namespace client {

struct AnimationStage;
class GameDataController;
class GameEngineBridge;
class OrderBook;
class ScenesController;

class LootGoblinEscapingStateHandler final : public GameStateHandler<engine::LootGoblinEscapingInputState> {
 public:
  LootGoblinEscapingStateHandler(ScenesController& scenes, GameEngineBridge& bridge, GameDataController& gameData,
                                 OrderBook& orders, const AnimationStage& stage)
      : _scenesController(scenes), _gameEngineBridge(bridge), _gameData(gameData), _orders(orders), _stage(stage) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  platform::Task<> SayGoodbye(const engine::InstanceId& goblin) const;

  ScenesController& _scenesController;
  GameEngineBridge& _gameEngineBridge;
  GameDataController& _gameData;
  OrderBook& _orders;
  const AnimationStage& _stage;
};

}  // namespace client
