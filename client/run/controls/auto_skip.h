#pragma once

#include "client/run/machine/game_state_handler.h"

namespace platform {
class Scene;
}

namespace client {

class AutoSpinController;
class GameEngineBridge;
class PlayerDataController;

bool IsSkippableSymbolPick(const engine::IGameInputState& state);

// Passes over the symbols on offer while the auto spin is on.
class AutoSkipPickHandler final : public IGameStateHandler {
 public:
  AutoSkipPickHandler(platform::Scene& run, GameEngineBridge& bridge, PlayerDataController& playerData);

  bool Handles(const engine::IGameInputState& state) const override;
  platform::Task<InputState> Handle(InputState state) override;

 private:
  platform::Weak<AutoSpinController> _autoSpin;
  GameEngineBridge& _bridge;
  PlayerDataController& _playerData;
};

}  // namespace client
