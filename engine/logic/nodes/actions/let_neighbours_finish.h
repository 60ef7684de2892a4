#pragma once

#include "engine/logic/nodes/actions/action.h"

namespace engine {

// For an item that acts after the spin on what its neighbours have earned: theirs comes first, wherever they stand.
class LetNeighboursFinishAction final : public BaseSpinAction {
 public:
  static void Describe(platform::Description<LetNeighboursFinishAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

}  // namespace engine
