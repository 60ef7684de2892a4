// A spinner points one of eight ways and multiplies every cell from there to the edge of the board. It points where the
// magnets on the board pull it; where they don't, chance decides.
#pragma once

#include "engine/logic/systems/base/watcher.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

struct SpinnerComponent final : IGameComponent {
  struct SpinnerState final : IComponentState {
    bool IsDoubleSided = false;
  };

  platform::Ref<const IValueProvider<float>> Multiplier = Constant(2.0f);
  platform::Ref<const IValueProvider<bool>> IsMagnetic = Constant(true);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SpinnerComponent>& type);
};

// Fails for a spinner that is in no cell, or in the board's only one.
class SpinnerSystem final : public BaseGameSystem<SpinnerComponent, IActivateOnSelf> {
  void TryActivateOnSelf(IGameSpinContext& context, const SpinnerComponent& component) override;
};

struct SpinnerMagnetComponent final : IGameComponent {
  static void Describe(platform::Description<SpinnerMagnetComponent>& type);
};

// A magnet does nothing by itself: spinners look for it.
class SpinnerMagnetSystem final : public BaseGameSystem<SpinnerMagnetComponent> {};

// For this spin, the watched spinners also multiply the line behind them.
struct DoubleSidedSpinnerComponent final : BaseOnAnyCreatedEntityComponent {
  static void Describe(platform::Description<DoubleSidedSpinnerComponent>& type);
};

class DoubleSidedSpinnerSystem final : public OnAnyCreatedEntitySystem<DoubleSidedSpinnerComponent> {
  void PerformLogicOn(IGameSpinContext&, IEntityDecorator& entity, const DoubleSidedSpinnerComponent&) override;
};

}  // namespace engine
