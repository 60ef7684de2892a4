#pragma once

#include "client/run/machine/game_state_handler.h"
#include "engine/model/run/input_states.h"

namespace client {

class IQuestionMarkFollowUp;
class ScenesController;
class SpinContext;

// Handles the state in which an item or a question mark gives boosters to symbols.
class BoostSymbolInstancesInputStateHandler final : public GameStateHandler<engine::BoostSymbolInstancesInputState>,
                                                    public platform::Scoped {
 public:
  struct Needs {
    ScenesController& Scenes;
    const SpinContext& Spin;
    platform::Ptr<IQuestionMarkFollowUp> QuestionMarks;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<InputState> Handle(InputState state) override;

 private:
  platform::Late<Needs> _needs;
};

}  // namespace client
