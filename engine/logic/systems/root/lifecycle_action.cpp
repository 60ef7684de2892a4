/*
 * Executes a configured action in its phase, and also answers whether an entity can be activated
 * by hand. Both parts rely on the component's Type: the system turns it into its phase mask, and
 * the query compares it with the manual phase.
 */
#include "engine/logic/systems/root/lifecycle_action.h"

#include "engine/contracts/content.h"
#include "engine/logic/systems/base/component_events.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/component_kinds.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

// The phase argument is unused, because GetGenericPhases already asks for the phase in
// component.Type alone.
void LifecycleActionSystem::TryHandleGeneric(ComponentLifecycleType, IGameSpinContext& context,
                                             const LifecycleActionComponent& component) {
  TemporaryEventContainer effects(context);
  // If the action fails, neither the component's event nor the flush is reached. On success the
  // event goes in ahead of the action's own ones.
  if (!component.ToPerform->TryExecute(effects.CreateContext(), SourceType::Entity)) return;
  RegisterComponentEvent(context, component);
  effects.Flush();
}

bool CanBeManuallyActivated(const IEntityMetadata& entity) {
  return entity.Type() == EntityType::Relic &&
         std::ranges::any_of(entity.GetComponents(false), [](const auto& component) {
           // A lifecycle component is judged by its Type alone, and other components by the
           // interface. A relic whose only component is a PreSpin action gives false; adding one
           // with OnManualActivation makes it true.
           const auto action = platform::As<const LifecycleActionComponent>(component);
           return action ? action->Type == ComponentLifecycleType::OnManualActivation
                         : platform::Is<IManuallyActivatedComponent>(component);
         });
}

void LifecycleActionComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                   Ptr<const Object> source) const {
  assert.AssertIntegrity(ToPerform, source, false);
}

void LifecycleActionComponent::Describe(platform::Description<LifecycleActionComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.LifecycleActionComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&LifecycleActionComponent::Type>("Type")
      .Member<&LifecycleActionComponent::ToPerform>("ToPerform");
}

}  // namespace engine
