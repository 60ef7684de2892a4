/*
 * Lets an entity respond when a cell is multiplied. Hear first checks the cell, the source of the
 * multiplication and its distance, and then runs up to three independent parts in a fixed order:
 * an action on the source, an action on the content of the cell, and a further multiplication of
 * the cell, which Boost carries out. Parts that aren't set are skipped.
 */
#include "engine/logic/systems/listeners/cell_multiplied_listener.h"

#include "engine/logic/spin/entity_logic_decorator.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/cell.h"
#include "engine/model/context/spin_context.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void OnCellMultipliedListenerSystem::Hear(const CellMultipliedSignal& signal, IEntityDecorator& listener,
                                          const Component& component) {
  IBoardContainer& cell = signal.TargetBoardContainer;
  // The listener is the source in all these contexts. SourceFilter therefore sees the multiplying
  // entity as the target, not as the source.
  const auto actingOn = [&](Ptr<IEntityDecorator> target) { return GameSpinContext(signal.Context, listener, target); };
  if (!component.AllowEmptyCellTargets && !cell.Entity) return;
  if (component.SourceFilter && !component.SourceFilter->Get(actingOn(signal.SourceEntity()))) return;
  // Measured from the listener to the entity that multiplies, not to the cell that is multiplied.
  if (component.IsAdjacentToSourceRequired && !listener.IsAdjacentTo(signal.SourceEntity())) return;

  if (component.ToPerformOnMultiplierSource) {
    component.ToPerformOnMultiplierSource->TryExecute(actingOn(signal.SourceEntity()), SourceType::Unknown);
  }
  if (component.ToPerformOnMultiplierTarget) {
    // The cell may be empty if AllowEmptyCellTargets is set, so the target isn't taken from
    // cell.Entity directly.
    component.ToPerformOnMultiplierTarget->TryExecute(actingOn(GetEntityOrEmpty(cell, signal.Context)),
                                                      SourceType::Unknown);
  }
  // Comes last and looks at the cell again, so it sees what the two actions have done to it.
  if (component.BoostMultiplierBy) Boost(signal, listener, component);
}

void OnCellMultipliedListenerSystem::Boost(const CellMultipliedSignal& signal, IEntityDecorator& listener,
                                           const Component& component) {
  IBoardContainer& cell = signal.TargetBoardContainer;
  // The context needs a target even if the cell is empty. The listener then fills in, and
  // BoostMultiplierBy is evaluated with it as both source and target.
  GameSpinContext context(signal.Context, listener, cell.Entity ? *cell.Entity : listener);
  const float multiplier = component.BoostMultiplierBy->Get(context);
  // An empty cell has no entity to name, so the event names the cell. With the flag set, it does
  // so for occupied cells too.
  if (component.AllowEmptyCellTargets) {
    RegisterComplexComponentEvent(context, component, multiplier, std::array{&cell});
  } else {
    RegisterComplexComponentEvent(context, component, multiplier, {context.Target()});
  }
  // Multiplies the cell and not the context's target, which may be the listener. A value of 1.5 is
  // a separate multiplication by 1.5, and the one that was signalled stays as it was.
  signal.Logic().MultiplyGain(context, cell, multiplier);
}

void OnCellMultipliedListenerComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                            Ptr<const Object> source) const {
  // All four may be absent, in line with the null tests in Hear. If just SourceFilter is set, the
  // component has no effect.
  assert.AssertIntegrity(SourceFilter, source, true);
  assert.AssertIntegrity(BoostMultiplierBy, source, true);
  assert.AssertIntegrity(ToPerformOnMultiplierSource, source, true);
  assert.AssertIntegrity(ToPerformOnMultiplierTarget, source, true);
}

void OnCellMultipliedListenerComponent::Describe(platform::Description<OnCellMultipliedListenerComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Listeners.OnCellMultipliedListenerComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&OnCellMultipliedListenerComponent::IsAdjacentToSourceRequired>("IsAdjacentToSourceRequired")
      .Member<&OnCellMultipliedListenerComponent::SourceFilter>("SourceFilter")
      .Member<&OnCellMultipliedListenerComponent::AllowEmptyCellTargets>("AllowEmptyCellTargets")
      .Member<&OnCellMultipliedListenerComponent::BoostMultiplierBy>("BoostMultiplierBy")
      .Member<&OnCellMultipliedListenerComponent::ToPerformOnMultiplierSource>("ToPerformOnMultiplierSource")
      .Member<&OnCellMultipliedListenerComponent::ToPerformOnMultiplierTarget>("ToPerformOnMultiplierTarget");
}

}  // namespace engine
