// After the spin, a wild item earns what the best cell around it has earned.
#pragma once

#include "engine/logic/systems/base/watcher.h"

namespace engine {

struct WildSymbolWorthComponent final : IGameComponent {
  static void Describe(platform::Description<WildSymbolWorthComponent>& type);
};

class WildSymbolWorthSystem final : public BaseGameSystem<WildSymbolWorthComponent, IActivateOnPostSpin> {
  void TryActivateOnPostSpin(IGameSpinContext& context, const WildSymbolWorthComponent& component) override;
};

// Makes the watched entities wild for this spin. One that is made wild twice earns twice.
struct AddWildSymbolComponent final : BaseOnAnyCreatedEntityComponent {
  static void Describe(platform::Description<AddWildSymbolComponent>& type);
};

class AddWildSymbolSystem final : public OnAnyCreatedEntitySystem<AddWildSymbolComponent> {
  void PerformLogicOn(IGameSpinContext&, IEntityDecorator& entity, const AddWildSymbolComponent&) override;

  // It has nothing of its own to say, so one serves them all.
  const platform::Ref<const WildSymbolWorthComponent> _wildness = platform::Make<WildSymbolWorthComponent>();
};

}  // namespace engine
