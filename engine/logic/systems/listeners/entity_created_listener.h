// A relic that runs an action on every new entity of a group, whether it was picked, bought or spawned.
#pragma once

#include "engine/contracts/actions.h"
#include "engine/contracts/signals.h"
#include "engine/logic/systems/listeners/chain_limit.h"
#include "engine/logic/systems/listeners/relic_listener.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/entity/entity_group.h"

namespace engine {

struct EntityCreatedListenerComponent final : BaseOutsideOfSpinComponent {
  platform::Ref<const IEntityGroupProvider> Filter;
  platform::Ref<const IGameLogicAction> ToPerform;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<EntityCreatedListenerComponent>& type);
};

class EntityCreatedListenerSystem final
    : public RelicListenerSystem<EntityCreatedListenerComponent, EntityCreatedSignal> {
  void Hear(const EntityCreatedSignal& signal, Relic& relic, const Component& component) override;

  ChainLimit _chain;
};

}  // namespace engine
