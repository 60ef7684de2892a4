// Items that raise or lower the counters of certain neighbours, and items that strengthen this effect.
#pragma once

#include "engine/logic/systems/base/watcher.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/entity/entity_group.h"

namespace engine {

struct ChangeAdjacentSymbolCounterComponent final : IGameComponent, ISynergyComponent {
  struct ChangeAdjacentSymbolCounterState final : IComponentState {
    std::int32_t ExtraValue = 0;  // added by other items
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
  bool ReachesNeighborsOnly(const Component&) const override { return true; }
  platform::Ptr<const IEntityGroupProvider> TargetsOf(const Component& component) const override {
    return component.TargetEntities;
  }
  void TryActivateOnOther(IGameSpinContext& context, const Component& component) override;
};

// Items that change their neighbours' counters change them by this much more. If there are several such buffs, only the
// last one counts.
struct BuffChangeAdjacentCounterComponent final : BaseOnAnyCreatedEntityComponent {
  platform::Ref<const IValueProvider<std::int32_t>> BuffAmount;

  static void Describe(platform::Description<BuffChangeAdjacentCounterComponent>& type);

 private:
  void AssertMetadataInternal(IAssertTool& assert, platform::Ptr<const IEntityMetadata> entity,
                              platform::Ptr<const platform::Object> source) const override;
};

class BuffChangeAdjacentCounterSystem final : public OnAnyCreatedEntitySystem<BuffChangeAdjacentCounterComponent> {
  void PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity, const Component& component) override;
};

}  // namespace engine
