// Raises or lowers the counters of certain neighbours.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/entity/entity_group.h"

namespace engine {

struct ChangeAdjacentSymbolCounterComponent final : IGameComponent, ISynergyComponent {
  struct ChangeAdjacentSymbolCounterState final : IComponentState {
    std::int32_t ExtraValue = 0;  // from other items
  };

  platform::Ref<const IEntityGroupProvider> TargetEntities;
  platform::Ref<const IValueProvider<std::int32_t>> Value;

  const platform::Ref<const IEntityGroupProvider>& SynergiesWith() const override { return TargetEntities; }
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ChangeAdjacentSymbolCounterComponent>& type);
};

class ChangeAdjacentSymbolCounterSystem final
    : public BaseGameSystem<ChangeAdjacentSymbolCounterComponent, IActivateOnOther> {
  void TryActivateOnOther(IGameSpinContext& context, const Component& component) override;
};

}  // namespace engine
