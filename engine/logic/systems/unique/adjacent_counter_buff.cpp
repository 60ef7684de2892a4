/*
 * Writes an extra amount into the state of watched entities that change adjacent counters. The
 * watcher base passes the entity to PerformLogicOn, and the state of
 * ChangeAdjacentSymbolCounterComponent carries the value on. AssertMetadataInternal checks that
 * the watched entity has that component.
 */
#include "engine/logic/systems/unique/adjacent_counter_buff.h"

#include "engine/logic/systems/counter/adjacent_counter.h"
#include "engine/model/entity/entity_decorator.h"
#include "platform/description.h"

namespace engine {

using platform::Ptr;

void BuffChangeAdjacentCounterSystem::PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity,
                                                     const Component& component) {
  // Created here if the entity has no such state yet, so the buff can come before the first
  // counter change.
  auto& state =
      entity.Components().GetOrCreateState<ChangeAdjacentSymbolCounterComponent::ChangeAdjacentSymbolCounterState>();
  // Assigned, not added: buffs of 1 and then 2 leave 2.
  state.ExtraValue = component.BuffAmount->Get(context);
}

void BuffChangeAdjacentCounterComponent::AssertMetadataInternal(IAssertTool& assert, Ptr<const IEntityMetadata> entity,
                                                                Ptr<const Object> source) const {
  assert.HasComponent<ChangeAdjacentSymbolCounterComponent>(entity, source);
}

void BuffChangeAdjacentCounterComponent::Describe(platform::Description<BuffChangeAdjacentCounterComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.BuffChangeAdjacentCounterComponent", "Varnhold.GameLogic")
      .Base<BaseOnAnyCreatedEntityComponent>()
      .Member<&BuffChangeAdjacentCounterComponent::BuffAmount>("BuffAmount");
}

}  // namespace engine
