// Used by hand between spins: as the very next step, the player chooses symbols to put boosters on. Does nothing where
// there is no booster, or no symbol to take one.
#pragma once

#include "engine/logic/systems/base/game_system.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

class IBoosterIdProvider;

struct BoostSymbolFromInventoryComponent final : IGameComponent, IManuallyActivatedComponent {
  platform::Ref<const IBoosterIdProvider> BoostersToApply;  // asked for each symbol
  platform::Ref<const IValueProvider<std::int32_t>> SymbolPicksToBoost = Constant(1);

  static void Describe(platform::Description<BoostSymbolFromInventoryComponent>& type);
};

class BoostSymbolFromInventorySystem final
    : public BaseGameSystem<BoostSymbolFromInventoryComponent, IActivateManually> {
  void ActivateManually(IGameSpinContext& context, const BoostSymbolFromInventoryComponent& component) override;
};

}  // namespace engine
