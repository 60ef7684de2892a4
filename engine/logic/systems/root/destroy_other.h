// Destroys the holder's neighbours of certain types, and first adds to what their cells pay or multiplies it. Wildcards
// are not destroyed. An indestructible neighbour pays too, and stays.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/entity/entity_group.h"

namespace engine {

struct DestroyOtherComponent final : IGameComponent, ISynergyComponent {
  platform::Ref<const IEntityGroupProvider> TargetEntities;
  // One of the two may be absent.
  platform::Ref<const IValueProvider<std::int32_t>> Value;
  platform::Ref<const IValueProvider<float>> Multiplier;

  const platform::Ref<const IEntityGroupProvider>& SynergiesWith() const override { return TargetEntities; }

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<DestroyOtherComponent>& type);
};

class DestroyOtherSystem final : public BaseGameSystem<DestroyOtherComponent, IActivateOnOther> {
  bool ReachesNeighborsOnly(const DestroyOtherComponent&) const override { return true; }
  platform::Ptr<const IEntityGroupProvider> TargetsOf(const DestroyOtherComponent& component) const override {
    return component.TargetEntities;
  }
  void TryActivateOnOther(IGameSpinContext& context, const DestroyOtherComponent& component) override;
};

}  // namespace engine
