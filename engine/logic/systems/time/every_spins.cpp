/*
 * Keeps a countdown on the entity's counter and runs an action when it reaches 0. EverySpinSystem
 * calls StartCountdown on creation and CountDown on the entity's turns, passing ActivateInternal
 * as the action. The component holds only settings; the progress is in the counter.
 */
#include "engine/logic/systems/time/every_spins.h"

#include "engine/logic/systems/base/component_events.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void BaseEverySpinAmountComponent::StartCountdown(IGameSpinContext& context) const {
  // With SpinAmount 3 the third CountDown acts, if each takes 1 off. Otherwise the counter is left
  // alone, and from 0 the first one acts.
  if (!ShouldInvokeOnCreation) context.Target()->WrappedEntity().SetCounter(SpinAmount->Get(context));
}

void BaseEverySpinAmountComponent::CountDown(IGameSpinContext& context, platform::FunctionRef<void()> act) const {
  context.Logic().AddToEntityCounter(context, -1, /*ignoreSpinInvestment=*/false);
  if (context.Target()->WrappedEntity().Counter() > 0) return;

  // A counter stops at 0, so the action never runs more than once. The value is still evaluated here, because a random
  // one takes a draw.
  SpinAmount->Get(context);
  RegisterComponentEvent(context, *this);
  act();
  // Refilled after the action, which therefore still sees the used-up counter. The stake speeds up
  // the countdown but doesn't change the refill.
  context.Logic().AddToEntityCounter(context, SpinAmount->Get(context), /*ignoreSpinInvestment=*/true);
}

void BaseEverySpinAmountComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                       Ptr<const Object> source) const {
  assert.AssertIntegrity(SpinAmount, source, false);
}

void BaseEverySpinAmountComponent::Describe(platform::Description<BaseEverySpinAmountComponent>& type) {
  type.Base<IGameComponent>()
      .Member<&BaseEverySpinAmountComponent::ShouldInvokeOnCreation>("ShouldInvokeOnCreation")
      .Member<&BaseEverySpinAmountComponent::SpinAmount>("SpinAmount")
      .Member<&BaseEverySpinAmountComponent::Lifecycle>("Lifecycle");
}

}  // namespace engine
