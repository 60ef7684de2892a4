// Handles the states in which the player must choose symbols to copy or to replace. The player can't decline.
#pragma once

#include "client/contracts/screens/symbol_selection.h"
#include "client/run/machine/game_state_handler.h"
#include "engine/model/run/input_states.h"
#include "platform/async/lifetime.h"

namespace client {

class GameDataController;
class GameEngineBridge;
class IQuestionMarkFollowUp;
class ScenesControllerTransitionContext;

class SymbolSelectionStateHandler final
    : public platform::Scoped,
      public GameStateHandler<engine::DuplicateSymbolInstanceInputState, engine::ReplaceSymbolsInputState> {
 public:
  SymbolSelectionStateHandler(GameEngineBridge& engineBridge, GameDataController& gameData, SpinContext& spinContext,
                              ScenesController& scenes, const ScenesControllerTransitionContext& transitionContext,
                              platform::Ptr<IQuestionMarkFollowUp> questionMarks)
      : _engineBridge(engineBridge),
        _gameData(gameData),
        _spinContext(spinContext),
        _scenes(scenes),
        _transitionContext(transitionContext),
        _questionMarks(questionMarks) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  GameEngineBridge& _engineBridge;
  GameDataController& _gameData;
  SpinContext& _spinContext;
  ScenesController& _scenes;
  const ScenesControllerTransitionContext& _transitionContext;
  platform::Ptr<IQuestionMarkFollowUp> _questionMarks;
};

}  // namespace client
