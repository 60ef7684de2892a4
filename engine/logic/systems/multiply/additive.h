// Items that add coins to the cells of others, and items that raise this amount.
#pragma once

#include "engine/logic/systems/base/watcher.h"
#include "engine/model/entity/component_controller.h"

namespace engine {

struct BaseAdditiveComponent : IGameComponent {
  struct AdditiveState final : IComponentState {
    platform::Ptr<const IValueProvider<std::int32_t>> AdditiveBoost;
  };

  platform::Ref<const IValueProvider<std::int32_t>> Additive;

  // The amount for each cell, including the boost that the context's source has in this spin.
  std::int32_t GetBoostedAdditive(const IGameSpinContext& context) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseAdditiveComponent>& type);
};

struct AddValueToAllAdjacentCellsComponent final : BaseAdditiveComponent {
  platform::Ref<const IValueProvider<std::int32_t>> DistanceRange;  // 0 means the whole board
  platform::Ref<const IEntityGroupProvider> TargetEntities;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddValueToAllAdjacentCellsComponent>& type);
};

class AddValueToAllAdjacentCellsSystem final
    : public BaseGameSystem<AddValueToAllAdjacentCellsComponent, IActivateOnSelf> {
  void TryActivateOnSelf(IGameSpinContext& context, const AddValueToAllAdjacentCellsComponent& component) override;
};

// If there are several such boosts, only the last one counts.
struct BoostAdditiveComponent final : BaseOnAnyCreatedEntityComponent {
  // Evaluated with the boosted item as the source, so it cannot be a parameter of the boosting relic.
  platform::Ref<const IValueProvider<std::int32_t>> BoostAmount;

  static void Describe(platform::Description<BoostAdditiveComponent>& type);
};

class BoostAdditiveSystem final : public OnAnyCreatedEntitySystem<BoostAdditiveComponent> {
  void PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity,
                      const BoostAdditiveComponent& component) override;
};

}  // namespace engine
