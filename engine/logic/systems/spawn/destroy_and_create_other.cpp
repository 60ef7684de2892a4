/*
 * Replaces one matching neighbour per call by destroying it and then running the creation action.
 * Both steps share one context, whose target is still the neighbour when the creation runs.
 * Neither result is looked at.
 */
#include "engine/logic/systems/spawn/destroy_and_create_other.h"

#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void DestroyAndCreateOtherSystem::TryActivateOnOther(IGameSpinContext& context,
                                                     const DestroyAndCreateOtherComponent& component) {
  const Ptr<IEntityDecorator> target = context.Target();
  // Adjacency is tested first, so the group isn't asked about distant targets.
  if (!context.Source()->IsAdjacentTo(target) || !component.TargetSymbols->Contains(context, target->TypeId())) return;
  RegisterComponentEvent(context, component, {target});
  // Has to come before the creation, as the new symbol is meant for the place that the target
  // leaves.
  context.Logic().Destroy(context, target);
  component.ToCreate->TryExecute(context, SourceType::Unknown);
}

void DestroyAndCreateOtherComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                         Ptr<const Object> source) const {
  // Both are dereferenced without a check above. ToCreate starts with a default action, so it is
  // null only if it has been set to null.
  assert.AssertIntegrity(TargetSymbols, source, false);
  assert.AssertIntegrity(ToCreate, source, false);
}

void DestroyAndCreateOtherComponent::Describe(platform::Description<DestroyAndCreateOtherComponent>& type) {
  // The registered name has a Knight part that the C++ name lacks, so it can't be derived from the
  // class and its namespace.
  type.Named("Varnhold.GameLogic.Logic.Components.Knight.DestroyAndCreateOtherComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&DestroyAndCreateOtherComponent::TargetSymbols>("TargetSymbols")
      .Member<&DestroyAndCreateOtherComponent::ToCreate>("ToCreate");
}

}  // namespace engine
