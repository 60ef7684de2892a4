// Runs actions on every other entity of the spin, including relics, at any distance.
#pragma once

#include "engine/logic/nodes/actions/action.h"
#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/entity_group.h"

namespace engine {

struct ForEverySymbolOnBoardComponent final : IGameComponent {
  bool RunOnSelf = false;                            // the filter doesn't apply to the holder
  platform::Ref<const IEntityGroupProvider> Filter;  // if absent, all match
  platform::Ref<const BaseSpinActionContainer> ToPerform;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ForEverySymbolOnBoardComponent>& type);
};

class ForEverySymbolOnBoardSystem final
    : public BaseGameSystem<ForEverySymbolOnBoardComponent, IActivateOnSelf, IActivateOnOther> {
  platform::Ptr<const IEntityGroupProvider> TargetsOf(const ForEverySymbolOnBoardComponent& component) const override {
    return component.Filter;
  }
  void TryActivateOnSelf(IGameSpinContext& context, const ForEverySymbolOnBoardComponent& component) override;
  void TryActivateOnOther(IGameSpinContext& context, const ForEverySymbolOnBoardComponent& component) override;
};

}  // namespace engine
