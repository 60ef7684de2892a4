#include "engine/logic/modifiers/conditional_modifier.h"

#include "engine/model/context/spin_context.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

namespace {

// Conditions only read, so the context that is made for them has no logic that could change anything.
bool Holds(const BaseConditionalContainer& condition, const IGameContext& context) {
  if (context.AsSpinContext()) return condition.Get(context);
  return condition.Get(
      context.Container().GetInstance<GameSpinContextProvider>().CreateFromGameContext(context, nullptr));
}

}  // namespace

bool ConditionalGameModifier::IsEligibleForRegistration(const IGameContext& context) const {
  return !RegistrationConditional || Holds(*RegistrationConditional, context);
}

bool ConditionalGameModifier::ShouldUnregister(const IGameContext& context) const {
  return UnregisterationConditional && Holds(*UnregisterationConditional, context);
}

void ConditionalGameModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                  Ptr<const Object> source) const {
  assert.IsFalse(Modifiers.empty(), "Modifiers must have at least one modifier", source);
  assert.AssertIntegrity(Modifiers, source, false);
  assert.AssertIntegrity(RegistrationConditional, source, true);
  assert.AssertIntegrity(UnregisterationConditional, source, true);
}

void ConditionalGameModifier::Describe(Description<ConditionalGameModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.ConditionalGameModifier", "Varnhold.GameLogic")
      .Base<IConditionalGameModifier>()
      .Member<&ConditionalGameModifier::RegistrationConditional>("RegistrationConditional")
      .Member<&ConditionalGameModifier::UnregisterationConditional>("UnregisterationConditional");
}

void ConditionalGameModifierService::OnSignalReceived(const SpinEndedSignal& signal) {
  signal.Context.Game()->ActiveConditionalModifiers.TryUnregisterAllApplicableModifiers(signal.Context);
}

void ConditionalGameModifierService::OnSignalReceived(const StageCompletedSignal& signal) {
  signal.Context.Game()->ActiveConditionalModifiers.TryUnregisterAllApplicableModifiers(signal.Context);
}

}  // namespace engine
