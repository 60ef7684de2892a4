// Runs an action in a phase; content chooses both.
#pragma once

#include "engine/contracts/actions.h"
#include "engine/logic/systems/base/game_system.h"

namespace engine {

struct LifecycleActionComponent final : IGameComponent {
  ComponentLifecycleType Type = ComponentLifecycleType::PreSpin;
  platform::Ref<const IGameLogicAction> ToPerform;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<LifecycleActionComponent>& type);
};

class LifecycleActionSystem final : public BaseGameSystem<LifecycleActionComponent> {
  PhaseMask GetGenericPhases(const LifecycleActionComponent& component) const override {
    return MaskOf(component.Type);
  }
  void TryHandleGeneric(ComponentLifecycleType, IGameSpinContext& context,
                        const LifecycleActionComponent& component) override;
};

// Whether it is a relic that the player can activate by tapping.
bool CanBeManuallyActivated(const IEntityMetadata& entity);

}  // namespace engine
