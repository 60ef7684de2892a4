// Items that add coins to the cells of others, and items that make those add more.
#pragma once

#include "engine/logic/systems/base/watcher.h"
#include "engine/model/entity/component_controller.h"

namespace engine {

struct BaseAdditiveComponent : IGameComponent {
  struct AdditiveState final : IComponentState {
    platform::Ptr<const IValueProvider<std::int32_t>> AdditiveBoost;
  };

  platform::Ref<const IValueProvider<std::int32_t>> Additive;

  // For each cell, with the boost that the context's source has in this spin.
  std::int32_t GetBoostedAdditive(const IGameSpinContext& context) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseAdditiveComponent>& type);
};

struct AddValueToAllAdjacentCellsComponent final : BaseAdditiveComponent {
  platform::Ref<const IValueProvider<std::int32_t>> DistanceRange;  // 0 for the whole board
  platform::Ref<const IEntityGroupProvider> TargetEntities;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddValueToAllAdjacentCellsComponent>& type);
};

class AddValueToAllAdjacentCellsSystem final
    : public BaseGameSystem<AddValueToAllAdjacentCellsComponent, IActivateOnSelf> {
  void TryActivateOnSelf(IGameSpinContext& context, const AddValueToAllAdjacentCellsComponent& component) override;
};

// Boosts don't add up: the last one holds.
struct BoostAdditiveComponent final : BaseOnAnyCreatedEntityComponent {
  // The boosted item evaluates it as if it were its own, so it cannot be a parameter of the boosting relic.
  platform::Ref<const IValueProvider<std::int32_t>> BoostAmount;

  static void Describe(platform::Description<BoostAdditiveComponent>& type);
};

class BoostAdditiveSystem final : public OnAnyCreatedEntitySystem<BoostAdditiveComponent> {
  void PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity,
                      const BoostAdditiveComponent& component) override;
};

}  // namespace engine
