/*
 * Runs one action on a list of cells and reports where it had an effect. The system asks for the
 * phases, checks the condition, lets its pattern choose the cells and passes them to RunOnPattern,
 * which gives the action a separate context for each cell. Events of the action are collected
 * apart and flushed after the component's own event for that cell.
 */
#include "engine/logic/systems/board_patterns/board_pattern.h"

#include "engine/logic/nodes/actions/action.h"
#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/board.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

PhaseMask BaseActionWrapperComponent::Phases() const {
  switch (SpinLifeCycle) {
    case RestrictedLifecycle::PreSpin:
      return MaskOf(ComponentLifecycleType::PreSpin);
    case RestrictedLifecycle::DuringSpin:
      return MaskOf(ComponentLifecycleType::Self);
    case RestrictedLifecycle::PostSpin:
      return MaskOf(ComponentLifecycleType::PostSpin);
  }
  // A value outside the enumeration gives an empty mask, and so no phase.
  return 0;
}

bool BaseActionWrapperComponent::IsActive(const IGameSpinContext& context) const {
  return !ComponentActivationCondition || ComponentActivationCondition->Get(context);
}

void BaseActionWrapperComponent::RunOnPattern(IGameSpinContext& context, const CellList& cells) const {
  CellList activated;
  for (Cell* const cell : cells) {
    TemporaryEventContainer effects(context);
    IGameSpinContext& onCell = effects.CreateContext(GetEntityOrEmpty(*cell, context));
    try {
      // Leaving here skips the flush, and the cell does not count as activated. If no events are
      // written, the action has still run, but nothing is reported, not even at the end.
      if (!ToPerform->TryExecute(onCell, SourceType::Unknown) || !context.Logic().WritesEvents()) continue;
      activated.push_back(cell);
      // The size is read after the push, so it is 1 for the first cell with an effect. If the
      // action works on the first and third of three cells, the flags are true and false.
      RegisterComplexComponentEvent(context, *this, ComplexEventData{activated.size() == 1, effects.Events()},
                                    std::array{cell});
      effects.Flush();
    } catch (...) {
      LogEntityError(onCell, *this, onCell.Target());
    }
  }
  if (!activated.empty()) RegisterComponentEvent(context, *this, activated);
}

CellList CellsOfBoard(const IGameSpinContext& context, bool includeSource) {
  const auto& all = context.Board()->Cells();
  CellList cells(all.begin(), all.end());
  if (!includeSource) std::erase(cells, context.Source()->Container.Get());
  return cells;
}

void BaseActionWrapperComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                     Ptr<const Object> source) const {
  // RunOnPattern uses the action without a null check, so it is required, while IsActive copes
  // with a missing condition.
  assert.AssertIntegrity(ToPerform, source, false);
  assert.AssertIntegrity(ComponentActivationCondition, source, true);
}

void BaseActionWrapperComponent::Describe(platform::Description<BaseActionWrapperComponent>& type) {
  type.Base<IGameComponent>()
      .Member<&BaseActionWrapperComponent::SpinLifeCycle>("SpinLifeCycle")
      .Member<&BaseActionWrapperComponent::ComponentActivationCondition>("ComponentActivationCondition")
      .Member<&BaseActionWrapperComponent::ToPerform>("ToPerform");
}

}  // namespace engine
