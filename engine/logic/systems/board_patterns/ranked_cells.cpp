/*
 * Ranks the board's cells by their current gains and returns the lowest. The list is complete
 * before the action runs on the first cell, so gains that the action changes do not alter the
 * choice.
 */
#include "engine/logic/systems/board_patterns/ranked_cells.h"

#include "engine/model/board/board.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

CellList ForLeastRewardingCellsSystem::GetCellsInPattern(IGameSpinContext& context,
                                                         const ForLeastRewardingCellsComponent& component) {
  CellRanking<std::int64_t> earnings;
  for (Cell* const cell : context.Board()->Cells()) {
    // Relics are not in this loop, so their gains are never ranked.
    if (const std::int64_t earned = cell->Gains.CalculatedResult(); earned > 0) earnings.Add(earned, *cell);
  }
  // With gains of 4, 0, 2 and 4 and an amount of 2, this gives the third cell and then the first.
  // An amount of zero or less gives no cells.
  return earnings.Lowest(component.AmountOfCellsToSelect->Get(context));
}

void ForLeastRewardingCellsComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                          Ptr<const Object> source) const {
  BaseActionWrapperComponent::AssertSetupValidity(assert, container, source);
  assert.AssertIntegrity(AmountOfCellsToSelect, source, false);
}

void ForLeastRewardingCellsComponent::Describe(platform::Description<ForLeastRewardingCellsComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.BoardPatterns.ForLeastRewardingCellsComponent", "Varnhold.GameLogic")
      .Base<BaseActionWrapperComponent>()
      .Member<&ForLeastRewardingCellsComponent::AmountOfCellsToSelect>("AmountOfCellsToSelect");
}

}  // namespace engine
