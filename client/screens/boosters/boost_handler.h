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
  void Inject(ScenesController& scenes, const SpinContext& spinContext,
              platform::Ptr<IQuestionMarkFollowUp> questionMark);
  platform::Task<InputState> Handle(InputState state) override;

 private:
  platform::Ptr<ScenesController> _scenes;
  platform::Ptr<const SpinContext> _spinContext;
  platform::Ptr<IQuestionMarkFollowUp> _questionMark;
};

}  // namespace client
