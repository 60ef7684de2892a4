// An item that the player activates between spins. As the very next step, the player chooses symbols that get boosters.
// Does nothing if there is no booster, or no symbol that can take one.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

class IBoosterIdProvider;

struct BoostSymbolFromInventoryComponent final : IGameComponent, IManuallyActivatedComponent {
  platform::Ref<const IBoosterIdProvider> BoostersToApply;  // evaluated for each symbol
  platform::Ref<const IValueProvider<std::int32_t>> SymbolPicksToBoost = Constant(1);

  static void Describe(platform::Description<BoostSymbolFromInventoryComponent>& type);
};

class BoostSymbolFromInventorySystem final
    : public BaseGameSystem<BoostSymbolFromInventoryComponent, IActivateManually> {
  void ActivateManually(IGameSpinContext& context, const BoostSymbolFromInventoryComponent& component) override;
};

}  // namespace engine
