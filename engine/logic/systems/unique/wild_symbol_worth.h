// After the spin, a wild item earns as much as the best cell around it.
#pragma once

#include "engine/logic/systems/base/watcher.h"

namespace engine {

struct WildSymbolWorthComponent final : IGameComponent {
  static void Describe(platform::Description<WildSymbolWorthComponent>& type);
};

class WildSymbolWorthSystem final : public BaseGameSystem<WildSymbolWorthComponent, IActivateOnPostSpin> {
  void TryActivateOnPostSpin(IGameSpinContext& context, const WildSymbolWorthComponent& component) override;
};

// Makes the affected entities wild for this spin. An entity that is made wild twice earns twice.
struct AddWildSymbolComponent final : BaseOnAnyCreatedEntityComponent {
  static void Describe(platform::Description<AddWildSymbolComponent>& type);
};

class AddWildSymbolSystem final : public OnAnyCreatedEntitySystem<AddWildSymbolComponent> {
  void PerformLogicOn(IGameSpinContext&, IEntityDecorator& entity, const AddWildSymbolComponent&) override;

  // One instance serves all entities, because it has no settings.
  const platform::Ref<const WildSymbolWorthComponent> _wildness = platform::Make<WildSymbolWorthComponent>();
};

}  // namespace engine
