/*
 * Runs a configured action when a counter change passes the component's tests. Hear checks the
 * affected entity, the causing entity and the direction, and stops at the first test that fails.
 * It then switches from the context of the change to one in which the listener is the source, and
 * uses that for both the action and the event.
 */
#include "engine/logic/systems/counter/counter_changed_listener.h"

#include "engine/logic/systems/base/component_events.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void CounterChangedListenerSystem::Hear(const CounterIncreasedSignal& signal, IEntityDecorator& listener,
                                        const Component& component) {
  const IGameSpinContext& change = signal.Context;
  // A missing filter accepts everything, even a null entity. A filter that is set rejects null, so
  // a change without a source never passes AffectingEntityFilter.
  const auto passes = [&](Ptr<const IEntityGroupProvider> filter, Ptr<IEntityDecorator> entity) {
    return !filter || (entity && filter->Contains(change, entity->TypeId()));
  };
  if (!passes(component.AffectedEntityFilter, signal.AffectedEntity())) return;
  if (!passes(component.AffectingEntityFilter, change.Source())) return;
  // IncreasedBy is signed: 2 passes at once, while 0 or -1 passes if
  // TriggerOnCounterDecreaseAsWell yields true.
  if (signal.IncreasedBy <= 0 && !component.TriggerOnCounterDecreaseAsWell->Get(change)) return;

  IGameSpinContext& context = change.CreateNewContext(listener, signal.AffectedEntity());
  component.ToPerform->TryExecute(context, SourceType::Unknown);
  RegisterComponentEvent(context, component, {signal.AffectedEntity()});
}

void CounterChangedListenerComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                          Ptr<const Object> source) const {
  // Hear runs ToPerform without a null test. The filters may be absent, so they aren't asserted.
  assert.AssertIntegrity(ToPerform, source, false);
}

void CounterChangedListenerComponent::Describe(platform::Description<CounterChangedListenerComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Counter.CounterChangedListenerComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&CounterChangedListenerComponent::AffectedEntityFilter>("AffectedEntityFilter")
      .Member<&CounterChangedListenerComponent::AffectingEntityFilter>("AffectingEntityFilter")
      .Member<&CounterChangedListenerComponent::TriggerOnCounterDecreaseAsWell>("TriggerOnCounterDecreaseAsWell")
      .Member<&CounterChangedListenerComponent::ToPerform>("ToPerform");
}

}  // namespace engine
