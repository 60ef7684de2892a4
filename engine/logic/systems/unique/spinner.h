// A spinner points in one of eight directions and multiplies every cell from there to the edge of the board. Magnets on
// the board pull it towards them. Without them, the direction is random.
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

// Throws for a spinner that is in no cell, or that is in the board's only cell.
class SpinnerSystem final : public BaseGameSystem<SpinnerComponent, IActivateOnSelf> {
  void TryActivateOnSelf(IGameSpinContext& context, const SpinnerComponent& component) override;
};

struct SpinnerMagnetComponent final : IGameComponent {
  static void Describe(platform::Description<SpinnerMagnetComponent>& type);
};

// Does nothing by itself, because the spinners look for magnets.
class SpinnerMagnetSystem final : public BaseGameSystem<SpinnerMagnetComponent> {};

// For this spin, the affected spinners also multiply the cells in the opposite direction.
struct DoubleSidedSpinnerComponent final : BaseOnAnyCreatedEntityComponent {
  static void Describe(platform::Description<DoubleSidedSpinnerComponent>& type);
};

class DoubleSidedSpinnerSystem final : public OnAnyCreatedEntitySystem<DoubleSidedSpinnerComponent> {
  void PerformLogicOn(IGameSpinContext&, IEntityDecorator& entity, const DoubleSidedSpinnerComponent&) override;
};

}  // namespace engine
