// Items that last a few spins. If an item cannot be destroyed, its countdown starts again.
#pragma once

#include "engine/logic/systems/time/every_spins.h"

namespace engine {

class CreateEntityAction;

struct DestroyInSpinsComponent : BaseEverySpinAmountComponent, ICounterDown {
  static void Describe(platform::Description<DestroyInSpinsComponent>& type);
};

// Creates a symbol in its place.
struct DestroyAndSpawnInSpinsComponent final : DestroyInSpinsComponent {
  platform::Ref<const CreateEntityAction> ToSpawn;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<DestroyAndSpawnInSpinsComponent>& type);
};

class DestroyInSpinSystem final : public EverySpinSystem<DestroyInSpinsComponent> {
  void ActivateInternal(IGameSpinContext& context, const DestroyInSpinsComponent& component) override;
};

class DestroyAndSpawnInSpinSystem final : public EverySpinSystem<DestroyAndSpawnInSpinsComponent> {
  void ActivateInternal(IGameSpinContext& context, const DestroyAndSpawnInSpinsComponent& component) override;
};

}  // namespace engine
