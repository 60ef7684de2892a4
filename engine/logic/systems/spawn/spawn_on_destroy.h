// Creates symbols when the item is destroyed. The source of the spawn is the item that destroyed it.
#pragma once

#include "engine/logic/systems/base/game_system.h"

namespace engine {

class CreateEntityAction;

struct SpawnOnDestroyComponent final : IGameComponent {
  platform::Ref<const CreateEntityAction> ToSpawn;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SpawnOnDestroyComponent>& type);
};

class SpawnOnDestroySystem final : public BaseGameSystem<SpawnOnDestroyComponent, IActivateOnDestroyed> {
  void TryActivateOnDestroy(IGameSpinContext& context, const SpawnOnDestroyComponent& component) override;
};

}  // namespace engine
