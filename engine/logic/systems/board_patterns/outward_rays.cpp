/*
 * Turns the position of the holder into a list of cells along straight lines. The cell is looked
 * up by the holder's instance id, and then the steps of MovementMap are followed one by one,
 * appending to the same list. The base system runs the action in that order.
 */
#include "engine/logic/systems/board_patterns/outward_rays.h"

#include "engine/contracts/content.h"
#include "engine/foundations/debug.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

CellList DepthFirstOutwardPatternSystem::GetCellsInPattern(IGameSpinContext& context,
                                                           const DepthFirstOutwardPatternComponent&) {
  Board& board = *context.Board();
  const Ptr<Cell> origin = board.TryGetCellWithInstanceId(context.Source()->InstanceId());
  if (!origin) {
    _debug.Log("can't find entity with name " + context.Source()->EntityMetadata().Name + " On Board",
               DebugMessageType::Error);
    // With an empty list the action does not run, and no event is sent.
    return {};
  }

  CellList cells;
  // The order of MovementMap is the order of the lines, so changing it changes which cells are
  // handled first.
  for (const SimpleVector2Int step : MovementMap) AppendCellsInDirection(cells, board, *origin->Position(), step);
  return cells;
}

void DepthFirstOutwardPatternComponent::Describe(platform::Description<DepthFirstOutwardPatternComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.BoardPatterns.DepthFirstOutwardPatternComponent",
             "Varnhold.GameLogic")
      .Base<BaseActionWrapperComponent>();
}

}  // namespace engine
