/*
 * Lets an item multiply the gain of another entity, one target per call, after checking the
 * target's state, its reach and its group.
 */
#include "engine/logic/systems/multiply/multiply_other.h"

#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void MultiplyOtherSystem::TryActivateOnOther(IGameSpinContext& context, const MultiplyOtherComponent& component) {
  IEntityDecorator& target = *context.Target();
  // A symbol that found no free cell still meets the others when it is destroyed.
  if (!target.Container || target.State == SymbolStateType::Destroyed || !component.Reaches(context)) return;
  // A null group lets every target through at this point, although AssertSetupValidity demands
  // that one is set.
  if (component.TargetEntities && !component.TargetEntities->Contains(context, target.TypeId())) return;
  // Evaluated only for targets that passed the checks, with the target in the context, so the
  // factor can differ from one target to the next.
  const float multiplier = component.Value->Get(context);
  context.Logic().MultiplyGain(context, multiplier);
  RegisterComplexComponentEvent(context, component, multiplier, {target});
}

// Value has to be set because TryActivateOnOther dereferences it unchecked; the base call checks
// the inherited part.
void MultiplyOtherComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                 Ptr<const Object> source) const {
  BaseAdjacencyOptionalComponent::AssertSetupValidity(assert, container, source);
  assert.IsTrue(TargetEntities && Value, "", source);
  assert.AssertIntegrity(TargetEntities, source, false);
  assert.AssertIntegrity(Value, source, false);
}

void MultiplyOtherComponent::Describe(platform::Description<MultiplyOtherComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Multiply.MultiplyOtherComponent", "Varnhold.GameLogic")
      .Base<BaseAdjacencyOptionalComponent>()
      .Member<&MultiplyOtherComponent::TargetEntities>("TargetEntities")
      .Member<&MultiplyOtherComponent::Value>("Value");
}

}  // namespace engine
