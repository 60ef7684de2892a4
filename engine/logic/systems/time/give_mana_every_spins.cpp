/*
 * Adds value to the spin's gain when the countdown of the base component runs out. EverySpinSystem
 * calls ActivateInternal from within CountDown, so the payout comes before the counter is
 * refilled. ManaAmount is evaluated anew for each payout.
 */
#include "engine/logic/systems/time/give_mana_every_spins.h"

#include "engine/logic/spin/game_logic.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void GiveManaEverySpinsSystem::ActivateInternal(IGameSpinContext& context,
                                                const GiveManaEverySpinsComponent& component) {
  context.Logic().AddValueGain(context, component.ManaAmount->Get(context), /*logInHistory=*/true);
}

void GiveManaEverySpinsComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                      Ptr<const Object> source) const {
  // This override replaces the base check, so it has to call it, or SpinAmount would go unchecked.
  BaseEverySpinAmountComponent::AssertSetupValidity(assert, container, source);
  assert.AssertIntegrity(ManaAmount, source, false);
}

void GiveManaEverySpinsComponent::Describe(platform::Description<GiveManaEverySpinsComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Time.GiveManaEverySpinsComponent", "Varnhold.GameLogic")
      .Base<BaseEverySpinAmountComponent>()
      .Base<ICounterCyclic>()
      .Member<&GiveManaEverySpinsComponent::ManaAmount>("ManaAmount");
}

}  // namespace engine
