/*
 * Passes merge and destruction signals on to the entities that hold a matching component, and runs
 * their actions. Both systems find their listeners through ForEachListener and differ in what they
 * do with each component. A merge listener acts at once, while a destruction listener runs inside
 * _chain and first tests the destroyer and the victim. The actions get a context with the listener
 * as source and the entity concerned as target.
 */
#include "engine/logic/systems/listeners/board_listeners.h"

#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/context/spin_context.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

// Calls hear once per component, so an entity with two components of type T reacts twice. Without
// a board, there are no listeners.
template <class T>
void ForEachListener(const IGameSpinContext& context, platform::FunctionRef<void(IEntityDecorator&, const T&)> hear) {
  if (!context.Board()) return;
  // A bit derived from a hash can be shared by several component types. It narrows the search, and
  // Has below makes the exact test.
  const auto types = GameComponentTypeCache::FilterBitOf(GameComponentTypeCache::HashCodeOf<T>());
  for (IEntityDecorator& entity : context.Board()->CurrentEntities(types)) {
    // Tested when the loop reaches the entity, so an earlier listener's action can still put a
    // later one out of effect.
    if (!entity.Components().Has<T>(false) || !entity.WrappedEntity().InEffect) continue;
    entity.Components().ForEach<T>(false, [&](const T& component) { hear(entity, component); });
  }
}

}  // namespace

void EntitiesMergedListenerSystem::OnSignalReceived(const EntitiesMergedSignal& signal) {
  const IGameSpinContext& merge = signal.Context;
  ForEachListener<Component>(merge, [&](IEntityDecorator& listener, const Component& component) {
    component.ToPerform->TryExecute(GameSpinContext(merge, listener, merge.Source()), SourceType::Unknown);
  });
}

void EntitiesMergedListenerComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                          Ptr<const Object> source) const {
  assert.AssertIntegrity(ToPerform, source, false);
}

void EntitiesMergedListenerComponent::Describe(platform::Description<EntitiesMergedListenerComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Listeners.EntitiesMergedListenerComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&EntitiesMergedListenerComponent::ToPerform>("ToPerform");
}

void EntityDestroyedListenerSystem::OnSignalReceived(const EntityDestroyedSignal& signal) {
  ForEachListener<Component>(signal.Context, [&](IEntityDecorator& listener, const Component& component) {
    // If an action destroys another entity and this system is signalled again, the nested reaction
    // passes through the same _chain, because it is a member and not a local.
    _chain.Run([&] { Hear(signal, listener, component); });
  });
}

void EntityDestroyedListenerSystem::Hear(const EntityDestroyedSignal& signal, IEntityDecorator& listener,
                                         const Component& component) {
  const IGameSpinContext& destruction = signal.Context;
  const Ptr<IEntityDecorator> destroyer = destruction.Source();
  IEntityDecorator& victim = signal.DestroyedEntity;
  // A missing filter accepts any entity. The listener plays no part in the filter's context, so a
  // condition can't refer to it.
  const auto passes = [&](Ptr<const BaseConditional> filter, Ptr<IEntityDecorator> entity) {
    return !filter || filter->Get(GameSpinContext(destruction, entity, entity));
  };
  // Both filters must pass, even if just one of the two actions is set.
  if (!passes(component.DestroyerFilters, destroyer) || !passes(component.DestroyedTargetFilters, victim)) return;

  if (component.ToPerformOnDestroyedEntity) {
    // A named context, because the action and the event share it.
    GameSpinContext onVictim(destruction, listener, victim);
    component.ToPerformOnDestroyedEntity->TryExecute(onVictim, SourceType::Unknown);
    RegisterComponentEvent(onVictim, component, {victim});
  }
  // Runs after the victim's part. No event is registered for it here, so a component with this
  // action alone leaves none.
  if (component.ToPerformOnDestroyer) {
    component.ToPerformOnDestroyer->TryExecute(GameSpinContext(destruction, listener, destroyer), SourceType::Unknown);
  }
}

void EntityDestroyedListenerComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                           Ptr<const Object> source) const {
  // Hear tests both actions before use, so they may be absent. Hence true here, where the required
  // action of the merge listener passes false.
  assert.AssertIntegrity(ToPerformOnDestroyedEntity, source, true);
  assert.AssertIntegrity(ToPerformOnDestroyer, source, true);
}

void EntityDestroyedListenerComponent::Describe(platform::Description<EntityDestroyedListenerComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Listeners.EntityDestroyedListenerComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&EntityDestroyedListenerComponent::ToPerformOnDestroyedEntity>("ToPerformOnDestroyedEntity")
      .Member<&EntityDestroyedListenerComponent::ToPerformOnDestroyer>("ToPerformOnDestroyer")
      .Member<&EntityDestroyedListenerComponent::DestroyerFilters>("DestroyerFilters")
      .Member<&EntityDestroyedListenerComponent::DestroyedTargetFilters>("DestroyedTargetFilters");
}

}  // namespace engine
