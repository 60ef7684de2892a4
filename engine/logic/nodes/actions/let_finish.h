#pragma once

#include "engine/logic/nodes/actions/action.h"

namespace engine {

// The target runs its last phase now: for an item that acts after the spin on what others have earned.
class LetFinishAction final : public BaseSpinAction {
 public:
  static void Describe(platform::Description<LetFinishAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

}  // namespace engine
