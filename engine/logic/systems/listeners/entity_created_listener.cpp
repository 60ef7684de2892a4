/*
 * Lets relics act on newly created entities. A creation signal reaches Hear once per matching
 * component; if the filter contains the type of the new entity, the action is tried in a context
 * made from the creation, the wrapped relic and that entity.
 */
#include "engine/logic/systems/listeners/entity_created_listener.h"

#include "engine/logic/spin/entity_factory.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void EntityCreatedListenerSystem::Hear(const EntityCreatedSignal& signal, Relic& relic, const Component& component) {
  const IGameSpinContext& creation = signal.Context;
  if (!component.Filter->Contains(creation, signal.CreatedEntity.TypeId())) return;
  // One limit serves all relics of this system, so an action that creates entities, and thereby
  // sets off another relic, still goes deeper in the same chain. Entities that the filter rejects
  // use up no depth.
  _chain.Run([&] {
    IEntityDecorator& listener = creation.Container().GetInstance<EntityFactory>().Wrap(relic);
    component.ToPerform->TryExecute(creation.CreateNewContext(listener, signal.CreatedEntity), SourceType::Unknown);
  });
}

void EntityCreatedListenerComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                         Ptr<const Object> source) const {
  BaseOutsideOfSpinComponent::AssertSetupValidity(assert, container, source);
  // Hear uses both without a null check.
  assert.AssertIntegrity(Filter, source, false);
  assert.AssertIntegrity(ToPerform, source, false);
}

void EntityCreatedListenerComponent::Describe(platform::Description<EntityCreatedListenerComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Listeners.EntityCreatedListenerComponent", "Varnhold.GameLogic")
      .Base<BaseOutsideOfSpinComponent>()
      .Member<&EntityCreatedListenerComponent::Filter>("Filter")
      .Member<&EntityCreatedListenerComponent::ToPerform>("ToPerform");
}

}  // namespace engine
