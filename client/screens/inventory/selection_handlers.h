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
  struct Needs {
    GameEngineBridge& Bridge;
    GameDataController& GameData;
    SpinContext& Spin;
    ScenesController& Scenes;
    const ScenesControllerTransitionContext& Transition;
    platform::Ptr<IQuestionMarkFollowUp> QuestionMarks;
  };
  explicit SymbolSelectionStateHandler(const Needs& needs) : _needs(needs) {}

  platform::Task<InputState> Handle(InputState state) override;

 private:
  const Needs _needs;
};

}  // namespace client
