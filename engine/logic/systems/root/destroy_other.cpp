/*
 * Each call handles one pair of source and target. Two early returns check adjacency and group,
 * and then the gain changes, the event and the destruction follow in that order. The component
 * holds only settings, and its values are read with the current context on each call.
 */
#include "engine/logic/systems/root/destroy_other.h"

#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Ptr;

void DestroyOtherSystem::TryActivateOnOther(IGameSpinContext& context, const DestroyOtherComponent& component) {
  if (!context.Source()->IsAdjacentTo(context.Target())) return;
  // The group is resolved without wildcards here, unlike in KeySystem, which passes the context
  // straight to Contains.
  if (!component.TargetEntities->GetIgnoringWildcards(context)->Contains(context.Target()->TypeId())) return;

  IGameLogicController& logic = context.Logic();
  // Both gain calls come before Destroy, while the target is still in place. If both are set, the
  // addition is issued first.
  if (component.Value) logic.AddValueGain(context, component.Value->Get(context), /*logInHistory=*/true);
  if (component.Multiplier) logic.MultiplyGain(context, component.Multiplier->Get(context));
  RegisterComponentEvent(context, component, {context.Target()});
  logic.Destroy(context, context.Target());
}

void DestroyOtherComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsNotNull(TargetEntities, "target entities are null", source);
  // One of the two is enough. With neither, the item would destroy neighbours without changing a
  // gain.
  assert.IsTrue(Value || Multiplier, "Value and multiplier null", source);
  assert.AssertIntegrity(TargetEntities, source, true);
  assert.AssertIntegrity(Value, source, true);
  assert.AssertIntegrity(Multiplier, source, true);
}

void DestroyOtherComponent::Describe(Description<DestroyOtherComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.DestroyOtherComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&DestroyOtherComponent::TargetEntities>("TargetEntities")
      .Member<&DestroyOtherComponent::Value>("Value")
      .Member<&DestroyOtherComponent::Multiplier>("Multiplier");
}

}  // namespace engine
