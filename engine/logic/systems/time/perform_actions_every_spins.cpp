/*
 * Executes a configured set of actions when the countdown of the base component runs out.
 * EverySpinSystem reaches ActivateInternal through CountDown, which refills the counter once the
 * actions return. Setup validation covers the inherited SpinAmount as well as Actions.
 */
#include "engine/logic/systems/time/perform_actions_every_spins.h"

#include "engine/logic/nodes/actions/action.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void PerformActionEverySpinsAmountSystem::ActivateInternal(IGameSpinContext& context,
                                                           const PerformActionsEverySpinAmountComponent& component) {
  // Without Actions nothing is executed, but CountDown has still recorded its event and starts the
  // next round.
  if (component.Actions) component.Actions->TryExecute(context, SourceType::Entity);
}

void PerformActionsEverySpinAmountComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                                 Ptr<const Object> source) const {
  BaseEverySpinAmountComponent::AssertSetupValidity(assert, container, source);
  assert.AssertIntegrity(Actions, source, false);
}

void PerformActionsEverySpinAmountComponent::Describe(
    platform::Description<PerformActionsEverySpinAmountComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Time.PerformActionsEverySpinAmountComponent", "Varnhold.GameLogic")
      .Base<BaseEverySpinAmountComponent>()
      .Base<ICounterCyclic>()
      .Member<&PerformActionsEverySpinAmountComponent::Actions>("Actions");
}

}  // namespace engine
