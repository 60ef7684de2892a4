// Destroys its neighbours of a group, and creates a symbol in the place of each. It also creates one for a neighbour
// that cannot be destroyed.
#pragma once

#include "engine/logic/nodes/actions/create_entity.h"
#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/entity_group.h"

namespace engine {

struct DestroyAndCreateOtherComponent final : IGameComponent {
  platform::Ref<const IEntityGroupProvider> TargetSymbols;
  platform::Ref<const CreateEntityAction> ToCreate = platform::Make<CreateEntityAction>();

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<DestroyAndCreateOtherComponent>& type);
};

class DestroyAndCreateOtherSystem final : public BaseGameSystem<DestroyAndCreateOtherComponent, IActivateOnOther> {
  bool ReachesNeighborsOnly(const DestroyAndCreateOtherComponent&) const override { return true; }
  platform::Ptr<const IEntityGroupProvider> TargetsOf(const DestroyAndCreateOtherComponent& component) const override {
    return component.TargetSymbols;
  }
  void TryActivateOnOther(IGameSpinContext& context, const DestroyAndCreateOtherComponent& component) override;
};

}  // namespace engine
