/*
 * Passes a relic's share on to the cost modifier of a run that has just started. The share is read
 * once, so later changes to what the provider would return don't reach the modifier.
 */
#include "engine/logic/systems/listeners/reduce_stage_cost.h"

#include "engine/contracts/scratch_context.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

void ReduceStageCostSystem::Hear(const NewGameStartedSignal& signal, Relic& relic, const Component& component) {
  // The signal carries no spin, but the provider needs a spin context.
  const float share = component.MultiplyCostBy->Get(CreateScratchContext(signal.Context, relic));
  // The base class has already returned if there is no run.
  signal.Context.Game()->ActiveModifiers.NumericModifiers().ChangeModifierValue(NumericParameterType::StageCurrencyCost,
                                                                                share);
}

void ReduceStageCostComponent::Describe(platform::Description<ReduceStageCostComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Listeners.ReduceStageCostComponent", "Varnhold.GameLogic")
      .Base<BaseOutsideOfSpinComponent>()
      .Member<&ReduceStageCostComponent::MultiplyCostBy>("MultiplyCostBy");
}

}  // namespace engine
