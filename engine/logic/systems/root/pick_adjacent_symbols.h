// Runs actions on a few of the holder's neighbours. It takes the first ones, column by column, and needs no random
// draw, because the spin has placed them at random already.
#pragma once

#include "engine/logic/nodes/actions/action.h"
#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

struct PickRandomAdjacentSymbolsComponent final : IGameComponent {
  // Neighbours that the filter rejects count too.
  platform::Ref<const IValueProvider<std::int32_t>> SymbolsToPick = Constant(3);
  platform::Ref<const IEntityGroupProvider> Filter;  // if absent, all match
  platform::Ref<const BaseSpinActionContainer> ToPerform;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<PickRandomAdjacentSymbolsComponent>& type);
};

class PickRandomAdjacentSymbolsSystem final
    : public BaseGameSystem<PickRandomAdjacentSymbolsComponent, IActivateOnSelf> {
  void TryActivateOnSelf(IGameSpinContext& context, const PickRandomAdjacentSymbolsComponent& component) override;
};

}  // namespace engine
