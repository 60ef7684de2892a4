/*
 * Hands the cells around the source to LetThemFinish, which does the actual work; the action's own
 * target plays no part, and success is reported whatever the neighbours do.
 */
#include "engine/logic/nodes/actions/let_neighbours_finish.h"

#include "engine/logic/systems/base/surroundings.h"
#include "platform/core/description.h"

namespace engine {

bool LetNeighboursFinishAction::TryExecuteInternal(IGameSpinContext& context) const {
  LetThemFinish(context, CellsAroundSource(context));
  return true;
}

void LetNeighboursFinishAction::Describe(platform::Description<LetNeighboursFinishAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.LetNeighboursFinishAction", "Varnhold.GameLogic")
      .Base<BaseSpinAction>();
}

}  // namespace engine
