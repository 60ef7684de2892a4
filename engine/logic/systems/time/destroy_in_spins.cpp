/*
 * Holds what happens to the holder once its time is up: one system destroys it, the other also
 * creates something afterwards. The methods here do no counting; the amount of spins belongs to
 * the base component. The spawning component extends the plain one, and so shares its settings and
 * setup checks.
 */
#include "engine/logic/systems/time/destroy_in_spins.h"

#include "engine/logic/nodes/actions/create_entity.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void DestroyInSpinSystem::ActivateInternal(IGameSpinContext& context, const DestroyInSpinsComponent&) {
  context.Logic().Destroy(context, context.Source());
}

void DestroyAndSpawnInSpinSystem::ActivateInternal(IGameSpinContext& context,
                                                   const DestroyAndSpawnInSpinsComponent& component) {
  // The holder is destroyed first, so the spawn runs after it has been told to go. The context
  // still names it as the source.
  context.Logic().Destroy(context, context.Source());
  component.ToSpawn->TryExecute(context, SourceType::Unknown);
}

void DestroyAndSpawnInSpinsComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                          Ptr<const Object> source) const {
  // The override replaces the inherited check, so the base version has to be called explicitly or
  // its settings would go unchecked.
  DestroyInSpinsComponent::AssertSetupValidity(assert, container, source);
  assert.AssertIntegrity(ToSpawn, source, false);
}

void DestroyInSpinsComponent::Describe(platform::Description<DestroyInSpinsComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Time.DestroyInSpinsComponent", "Varnhold.GameLogic")
      .Base<BaseEverySpinAmountComponent>()
      .Base<ICounterDown>();
}

void DestroyAndSpawnInSpinsComponent::Describe(platform::Description<DestroyAndSpawnInSpinsComponent>& type) {
  // Only the direct base is listed; the spin amount and the counter interface come in through
  // DestroyInSpinsComponent.
  type.Named("Varnhold.GameLogic.Logic.Components.Time.DestroyAndSpawnInSpinsComponent", "Varnhold.GameLogic")
      .Base<DestroyInSpinsComponent>()
      .Member<&DestroyAndSpawnInSpinsComponent::ToSpawn>("ToSpawn");
}

}  // namespace engine
