/*
 * Handles one adjacent target of a matching type per call. The gain is multiplied first, then the
 * event is registered, and the two destructions close the step. Nothing is stored in the component
 * or the system.
 */
#include "engine/logic/systems/root/key.h"

#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Ptr;

void KeySystem::TryActivateOnOther(IGameSpinContext& context, const KeyComponent& component) {
  if (!context.Source()->IsAdjacentTo(context.Target())) return;
  if (!component.TargetEntities->Contains(context, context.Target()->TypeId())) return;

  IGameLogicController& logic = context.Logic();
  logic.MultiplyGain(context, component.Multiplier->Get(context));
  RegisterComponentEvent(context, component, {context.Target()});
  logic.Destroy(context, context.Target());
  // The steps above all run in a context whose source is the key, so its own destruction comes
  // last.
  logic.Destroy(context, context.Source());
}

void KeyComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  // TryActivateOnOther dereferences both without a check, so neither may be absent.
  assert.IsTrue(TargetEntities && Multiplier, "", nullptr);
  assert.AssertIntegrity(TargetEntities, source, true);
  assert.AssertIntegrity(Multiplier, source, true);
}

void KeyComponent::Describe(Description<KeyComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.KeyComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&KeyComponent::TargetEntities>("TargetEntities")
      .Member<&KeyComponent::Multiplier>("Multiplier");
}

}  // namespace engine
