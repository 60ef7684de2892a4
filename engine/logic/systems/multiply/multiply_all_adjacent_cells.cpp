/*
 * Multiplies the gains of the cells around the source by one factor and then registers a single
 * event for them all.
 */
#include "engine/logic/systems/multiply/multiply_all_adjacent_cells.h"

#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/logic/systems/base/surroundings.h"
#include "engine/model/board/board.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void MultiplyAllAdjacentCellsSystem::TryActivateOnSelf(IGameSpinContext& context,
                                                       const MultiplyAllAdjacentCellsComponent& component) {
  const CellList cells = CellsAroundSource(context, component.DistanceRange->Get(context));
  // Evaluated once before the loop, so each cell gets the same factor, even if the provider
  // depends on something that the first multiplications change.
  const float multiplier = component.Multiplier->Get(context);
  for (Cell* const cell : cells) context.Logic().MultiplyGain(context, *cell, multiplier);
  RegisterComplexComponentEvent(context, component, multiplier, cells);
}

// Both providers must be set, because TryActivateOnSelf dereferences them without a check. They
// are tested together, so the first assertion does not tell which one is null.
void MultiplyAllAdjacentCellsComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                            Ptr<const Object> source) const {
  assert.IsTrue(Multiplier && DistanceRange, "", source);
  assert.AssertIntegrity(Multiplier, source, false);
  assert.AssertIntegrity(DistanceRange, source, false);
}

void MultiplyAllAdjacentCellsComponent::Describe(platform::Description<MultiplyAllAdjacentCellsComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Multiply.MultiplyAllAdjacentCellsComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&MultiplyAllAdjacentCellsComponent::Multiplier>("Multiplier")
      .Member<&MultiplyAllAdjacentCellsComponent::DistanceRange>("DistanceRange");
}

}  // namespace engine
