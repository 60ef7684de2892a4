// Runs actions when the holder is destroyed. They run in the context of the destruction: the source is the destroyer,
// and the target is the holder only if it was the destroyer's target.
#pragma once

#include "engine/logic/nodes/actions/action.h"
#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/logic/systems/base/game_system.h"

namespace engine {

struct OnDestroyComponent final : IGameComponent {
  platform::Ref<const BaseConditionalContainer> Conditionals;  // may be absent
  platform::Ref<const BaseSpinActionContainer> Actions;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<OnDestroyComponent>& type);
};

class OnDestroySystem final : public BaseGameSystem<OnDestroyComponent, IActivateOnDestroyed> {
  void TryActivateOnDestroy(IGameSpinContext& context, const OnDestroyComponent& component) override;
};

}  // namespace engine
