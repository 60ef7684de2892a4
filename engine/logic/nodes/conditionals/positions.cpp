/*
 * Tests where the source and the target of an activation are on the board. Relative conditions
 * share one method that finds both positions and leaves the comparison to Holds, while the others
 * ask the source, the board or the series controller. An entity without a position makes the
 * relative and corner conditions false instead of failing.
 */
#include "engine/logic/nodes/conditionals/positions.h"

#include "engine/foundations/game_container.h"
#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/logic/spin/symbol_series.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/logic_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;

// Source and target must both exist, as they are dereferenced at once. Either may lack a position,
// though.
bool BaseRelativePositionConditional::ExecuteInternal(IGameSpinContext& context) const {
  const auto source = PositionOf(*context.Source());
  const auto target = PositionOf(*context.Target());
  // Holds is called only when both positions are known, so its implementations need no check of
  // their own. The source comes first; swapping the arguments would reverse conditions such as
  // above and below.
  return source && target && Holds(*source, *target);
}

// The source has to exist, because the question is put to it.
bool IsAdjacentToConditional::ExecuteInternal(IGameSpinContext& context) const {
  return context.Source()->IsAdjacentTo(context.Target());
}

bool IsInCornerConditional::ExecuteInternal(IGameSpinContext& context) const {
  const auto position = PositionOf(context.Target());
  if (!position) return false;
  const SimpleVector2Int size = context.Board()->Size();
  // Needs an outer column and an outer row together. On a board of 5 by 4, x must be 0 or 4 and y
  // must be 0 or 3, so (4, 0) is a corner and (2, 0) is only on the edge. On a board one cell
  // wide, both ends of the column are corners.
  return (position->x == 0 || position->x == size.x - 1) && (position->y == 0 || position->y == size.y - 1);
}

// True as soon as the controller finds one series for the target. The minimum length is a provider
// and is evaluated anew for each test, so it may vary with the context.
bool IsPartOfSeriesConditional::ExecuteInternal(IGameSpinContext& context) const {
  const auto& series = context.Container().GetInstance<SymbolSeriesController>();
  return !series.GetSeriesForSymbol(context, context.Target(), MinSeriesLength->Get(context), AllowWildSymbols).empty();
}

// ---- Descriptions

void IsAboveOtherConditional::Describe(Description<IsAboveOtherConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsAboveOtherConditional", "Varnhold.GameLogic");
}

void IsBelowOtherConditional::Describe(Description<IsBelowOtherConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsBelowOtherConditional", "Varnhold.GameLogic");
}

void IsToTheLeftConditional::Describe(Description<IsToTheLeftConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsToTheLeftConditional", "Varnhold.GameLogic");
}

void IsToTheRightConditional::Describe(Description<IsToTheRightConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsToTheRightConditional", "Varnhold.GameLogic");
}

// The conditions on row, column, adjacency and series carry the MidSpin tag; those on the four
// directions and the corner do not.
void IsSameRowConditional::Describe(Description<IsSameRowConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsSameRowConditional", "Varnhold.GameLogic")
      .Tagged(LogicConstraintAttribute{GameLogicStateType::MidSpin});
}

void IsSameColumnConditional::Describe(Description<IsSameColumnConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsSameColumnConditional", "Varnhold.GameLogic")
      .Tagged(LogicConstraintAttribute{GameLogicStateType::MidSpin});
}

void IsAdjacentToConditional::Describe(Description<IsAdjacentToConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsAdjacentToConditional", "Varnhold.GameLogic")
      .Tagged(LogicConstraintAttribute{GameLogicStateType::MidSpin});
}

void IsInCornerConditional::Describe(Description<IsInCornerConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsInCornerConditional", "Varnhold.GameLogic");
}

void IsPartOfSeriesConditional::Describe(Description<IsPartOfSeriesConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsPartOfSeriesConditional", "Varnhold.GameLogic")
      .Member<&IsPartOfSeriesConditional::MinSeriesLength>("MinSeriesLength")
      .Member<&IsPartOfSeriesConditional::AllowWildSymbols>("AllowWildSymbols")
      .Tagged(LogicConstraintAttribute{GameLogicStateType::MidSpin});
}

}  // namespace engine
