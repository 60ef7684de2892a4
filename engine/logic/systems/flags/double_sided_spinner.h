// For this spin, the watched spinners also multiply the line behind them.
#pragma once

#include "engine/logic/systems/base/watcher.h"

namespace engine {

struct DoubleSidedSpinnerComponent final : BaseOnAnyCreatedEntityComponent {
  static void Describe(platform::Description<DoubleSidedSpinnerComponent>& type);
};

class DoubleSidedSpinnerSystem final : public OnAnyCreatedEntitySystem<DoubleSidedSpinnerComponent> {
  void PerformLogicOn(IGameSpinContext&, IEntityDecorator& entity, const DoubleSidedSpinnerComponent&) override;
};

}  // namespace engine
