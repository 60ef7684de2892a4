/*
 * Passes the context of the destruction straight on to the creation action. There is no condition,
 * and this step registers no component event of its own.
 */
#include "engine/logic/systems/spawn/spawn_on_destroy.h"

#include "engine/logic/nodes/actions/create_entity.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void SpawnOnDestroySystem::TryActivateOnDestroy(IGameSpinContext& context, const SpawnOnDestroyComponent& component) {
  // The result is ignored. ToSpawn is dereferenced without a check, so it relies on the setup
  // assertion below having required it.
  component.ToSpawn->TryExecute(context, SourceType::Unknown);
}

void SpawnOnDestroyComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                  Ptr<const Object> source) const {
  assert.AssertIntegrity(ToSpawn, source, false);
}

void SpawnOnDestroyComponent::Describe(platform::Description<SpawnOnDestroyComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Spawn.SpawnOnDestroyComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&SpawnOnDestroyComponent::ToSpawn>("ToSpawn");
}

}  // namespace engine
