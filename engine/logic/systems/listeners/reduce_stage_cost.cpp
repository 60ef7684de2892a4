#include "engine/logic/systems/listeners/reduce_stage_cost.h"

#include "engine/contracts/scratch_context.h"
#include "engine/model/entity/entity_decorator.h"
#include "engine/model/run/game.h"
#include "platform/description.h"

namespace engine {

namespace {

void ChangeStageCost(const IGameSpinContext& context, const ReduceStageCostComponent& component) {
  context.Game()->ActiveModifiers.NumericModifiers().ChangeModifierValue(NumericParameterType::StageCurrencyCost,
                                                                         component.MultiplyCostBy->Get(context));
}

}  // namespace

void ReduceStageCostSystem::Hear(const NewGameStartedSignal& signal, Relic& relic, const Component& component) {
  ChangeStageCost(CreateScratchContext(signal.Context, relic), component);
}

void ReduceStageCostSystem::TryActivateOnCreated(IGameSpinContext& context, const Component& component) {
  // A run that waits for nothing yet is still being set up, and will announce its start.
  const bool hasStarted = static_cast<bool>(context.Game()->InputQueue.CurrentState());
  if (hasStarted && context.Source()->WrappedEntity().InEffect) ChangeStageCost(context, component);
}

void ReduceStageCostComponent::Describe(platform::Description<ReduceStageCostComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Listeners.ReduceStageCostComponent", "Varnhold.GameLogic")
      .Base<BaseOutsideOfSpinComponent>()
      .Member<&ReduceStageCostComponent::MultiplyCostBy>("MultiplyCostBy");
}

}  // namespace engine
