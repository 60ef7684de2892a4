/*
 * Two ways to pick cells at random for the base system to act on. One cuts the list of the whole
 * board down to the wanted amount. The other first filters the cells by a condition, then gives
 * each candidate a random key and takes the lowest keys. Both draw from the injected random
 * provider, so the number and order of draws affect whatever draws from it later.
 */
#include "engine/logic/systems/board_patterns/random_cells.h"

#include "engine/foundations/random_provider.h"
#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/model/board/board.h"
#include "engine/model/context/spin_context.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

CellList ForRandomCellsSystem::GetCellsInPattern(IGameSpinContext& context, const ForRandomCellsComponent& component) {
  const std::int32_t amount = component.AmountOfCellsToSelect->Get(context);
  CellList cells = CellsOfBoard(context, /*includeSource=*/true);
  // Each cell is in the list once, so none can be chosen twice.
  _random.KeepRandom(cells, amount);
  return cells;
}

CellList ForRandomConditionalCellsSystem::GetCellsInPattern(IGameSpinContext& context,
                                                            const ForRandomConditionalCellsComponent& component) {
  const std::int32_t amount = component.AmountOfCellsToRunOn->Get(context);
  // Returns before any condition is evaluated or any lot is drawn.
  if (amount <= 0) return {};

  // All conditions are evaluated before the first draw, because they may take random draws too.
  CellList candidates;
  for (Cell* const cell : CellsOfBoard(context, /*includeSource=*/false)) {
    if (component.Conditional->Get(GameSpinContext(context, nullptr, GetEntityOrEmpty(*cell, context)))) {
      candidates.push_back(cell);
    }
  }
  CellRanking<float> lots;
  // Each candidate draws, even if the amount would cover them all. With draws of 0.7, 0.2 and 0.5
  // and an amount of 2, the second cell is chosen first and then the third.
  for (Cell* const cell : candidates) lots.Add(_random.Next(), *cell);

  CellList chosen = lots.Lowest(amount);
  // The minimum is compared after the cut to the amount, so one above the amount is never reached.
  // With a minimum of 3, an amount of 5 and two candidates, the list is cleared and nothing runs.
  if (std::ssize(chosen) < component.MinCellsToActivate) chosen.clear();
  return chosen;
}

void ForRandomCellsComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                  Ptr<const Object> source) const {
  // The override replaces the base check, so it has to call it, or the action and the activation
  // condition would go unchecked.
  BaseActionWrapperComponent::AssertSetupValidity(assert, container, source);
  assert.AssertIntegrity(AmountOfCellsToSelect, source, false);
}

void ForRandomConditionalCellsComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                             Ptr<const Object> source) const {
  BaseActionWrapperComponent::AssertSetupValidity(assert, container, source);
  // Zero is allowed and means that there is no minimum.
  assert.IsTrue(MinCellsToActivate >= 0, "[ForRandomConditionalCellsComponent] MinCells >= 0", source);
  assert.AssertIntegrity(AmountOfCellsToRunOn, source, false);
  assert.AssertIntegrity(Conditional, source, false);
}

void ForRandomCellsComponent::Describe(platform::Description<ForRandomCellsComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.BoardPatterns.ForRandomCellsComponent", "Varnhold.GameLogic")
      .Base<BaseActionWrapperComponent>()
      .Member<&ForRandomCellsComponent::AmountOfCellsToSelect>("AmountOfCellsToSelect");
}

void ForRandomConditionalCellsComponent::Describe(platform::Description<ForRandomConditionalCellsComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.BoardPatterns.ForRandomConditionalCellsComponent",
             "Varnhold.GameLogic")
      .Base<BaseActionWrapperComponent>()
      .Member<&ForRandomConditionalCellsComponent::AmountOfCellsToRunOn>("AmountOfCellsToRunOn")
      .Member<&ForRandomConditionalCellsComponent::MinCellsToActivate>("MinCellsToActivate")
      .Member<&ForRandomConditionalCellsComponent::Conditional>("Conditional");
}

}  // namespace engine
