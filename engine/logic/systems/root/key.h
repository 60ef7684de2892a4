// Opens a neighbour of certain types: multiplies its cell and destroys it. The key is then destroyed too.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/entity_group.h"

namespace engine {

struct KeyComponent final : IGameComponent {
  platform::Ref<const IEntityGroupProvider> TargetEntities;
  platform::Ref<const IValueProvider<float>> Multiplier;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<KeyComponent>& type);
};

class KeySystem final : public BaseGameSystem<KeyComponent, IActivateOnOther> {
  bool ReachesNeighborsOnly(const KeyComponent&) const override { return true; }
  platform::Ptr<const IEntityGroupProvider> TargetsOf(const KeyComponent& component) const override {
    return component.TargetEntities;
  }
  void TryActivateOnOther(IGameSpinContext& context, const KeyComponent& component) override;
};

}  // namespace engine
