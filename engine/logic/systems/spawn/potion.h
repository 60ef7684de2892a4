// A potion destroys itself on its first turn, and its action runs when it is destroyed. If another item destroys it
// first, that item is the action's source.
#pragma once

#include "engine/logic/systems/base/game_system.h"

namespace engine {

class BaseSpinActionContainer;

struct PerformCustomActionPotionComponent final : IGameComponent {
  platform::Ref<const BaseSpinActionContainer> ToPerform;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<PerformCustomActionPotionComponent>& type);
};

class PerformCustomActionPotionSystem final
    : public BaseGameSystem<PerformCustomActionPotionComponent, IActivateOnSelf, IActivateOnDestroyed> {
  void TryActivateOnSelf(IGameSpinContext& context, const PerformCustomActionPotionComponent& component) override;
  void TryActivateOnDestroy(IGameSpinContext& context, const PerformCustomActionPotionComponent& component) override;
};

}  // namespace engine
