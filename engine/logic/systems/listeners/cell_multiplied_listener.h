// Reacts when an item multiplies a cell: runs actions on the item, on the cell's entity, or both, and can multiply the
// cell once more.
#pragma once

#include "engine/contracts/actions.h"
#include "engine/contracts/signals.h"
#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/logic/systems/base/spin_listener.h"

namespace engine {

struct OnCellMultipliedListenerComponent final : IGameComponent {
  // Here the source is the item that multiplied. The filter is evaluated with it as the target.
  bool IsAdjacentToSourceRequired = false;
  platform::Ref<const BaseConditional> SourceFilter;
  bool AllowEmptyCellTargets = true;
  // Each may be absent.
  platform::Ref<const IValueProvider<float>> BoostMultiplierBy;
  platform::Ref<const IGameLogicAction> ToPerformOnMultiplierSource;
  platform::Ref<const IGameLogicAction> ToPerformOnMultiplierTarget;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<OnCellMultipliedListenerComponent>& type);
};

class OnCellMultipliedListenerSystem final
    : public SpinListenerSystem<OnCellMultipliedListenerComponent, CellMultipliedSignal> {
  void Hear(const CellMultipliedSignal& signal, IEntityDecorator& listener, const Component& component) override;
  static void Boost(const CellMultipliedSignal& signal, IEntityDecorator& listener, const Component& component);
};

}  // namespace engine
