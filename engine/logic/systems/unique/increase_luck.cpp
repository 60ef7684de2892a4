/*
 * On activation, the item evaluates its amount once, passes it to the game logic as extra luck and
 * then registers an event for it.
 */
#include "engine/logic/systems/unique/increase_luck.h"

#include "engine/logic/spin/game_logic.h"
#include "engine/logic/systems/base/component_events.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void IncreaseLuckSystem::TryActivateOnSelf(IGameSpinContext& context, const IncreaseLuckComponent& component) {
  const float amount = component.AmountToAdd->Get(context);
  // Leaving here means that an amount of 0 produces no event. Only exactly 0 is skipped; a
  // negative amount goes on to the logic.
  if (amount == 0) return;
  context.Logic().IncreaseLuck(context, amount);
  RegisterComponentEvent(context, component);
}

void IncreaseLuckComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(AmountToAdd, source, false);
}

void IncreaseLuckComponent::Describe(platform::Description<IncreaseLuckComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Unique.IncreaseLuckComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&IncreaseLuckComponent::AmountToAdd>("AmountToAdd");
}

}  // namespace engine
