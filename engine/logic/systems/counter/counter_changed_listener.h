// Runs an action whenever a counter changes during the spin. The target is the entity whose counter has changed.
#pragma once

#include "engine/contracts/actions.h"
#include "engine/contracts/signals.h"
#include "engine/logic/systems/base/spin_listener.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

struct CounterChangedListenerComponent final : IGameComponent {
  // The groups of the entity whose counter changes, and of the entity that changes it. Without a group, all entities
  // match.
  platform::Ref<const IEntityGroupProvider> AffectedEntityFilter;
  platform::Ref<const IEntityGroupProvider> AffectingEntityFilter;
  platform::Ref<const IValueProvider<bool>> TriggerOnCounterDecreaseAsWell = Constant(false);
  platform::Ref<const IGameLogicAction> ToPerform;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<CounterChangedListenerComponent>& type);
};

class CounterChangedListenerSystem final
    : public SpinListenerSystem<CounterChangedListenerComponent, CounterIncreasedSignal> {
  void Hear(const CounterIncreasedSignal& signal, IEntityDecorator& listener, const Component& component) override;
};

}  // namespace engine
