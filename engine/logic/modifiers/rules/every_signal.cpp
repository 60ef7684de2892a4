/*
 * Counts signals for each rule and runs the rule's action once the count reaches its Amount, then
 * starts counting again from zero. One handler template serves both spins and stages; the signal
 * and modifier types are its only difference. The counts live in the game's ModifierValues under
 * the rule's id, so they belong to the run and not to the handler, and they are dropped when the
 * rule leaves.
 */
#include "engine/logic/modifiers/rules/every_signal.h"

#include "engine/model/logic_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::As;
using platform::Description;
using platform::Object;
using platform::Ptr;

void EverySignalAmountModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                    Ptr<const Object> source) const {
  assert.AssertIntegrity(ToPerform, source, false);
  assert.AssertIntegrity(Amount, source, false);
  // Only a constant can be judged before a run. Any other provider passes, and if it gives zero or
  // less during the run, the rule acts on every signal.
  const auto constant = As<const ConstantIntValueProvider>(Amount);
  assert.IsTrue(!constant || constant->Value > 0, "Amount > 0", source);
}

void EverySignalAmountModifier::Describe(Description<EverySignalAmountModifier>& type) {
  type.Base<IGameModifier>()
      .Member<&EverySignalAmountModifier::Amount>("Amount")
      .Member<&EverySignalAmountModifier::ToPerform>("ToPerform");
}

void EverySpinAmountModifier::Describe(Description<EverySpinAmountModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.EverySpinAmountModifier", "Varnhold.GameLogic")
      .Base<EverySignalAmountModifier>()
      .Tagged(LogicStateAttribute{GameLogicStateType::MidSpin});
}

void EveryStageAmountModifier::Describe(Description<EveryStageAmountModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.EveryStageAmountModifier", "Varnhold.GameLogic")
      .Base<EverySignalAmountModifier>();
}

template <class Signal, std::derived_from<EverySignalAmountModifier> Modifier>
void EverySignalAmountModifierHandler<Signal, Modifier>::OnSignalReceived(const Signal& signal) {
  Game& game = *signal.Context.Game();
  auto& counts = game.Parameters.ModifierValues;
  for (const Modifier& rule : this->GetAllRelevantModifiers(game)) {
    const platform::Value* const earlier = counts.Find(rule.Id);
    // A rule without an entry starts at zero. With an Amount of 3 the count goes 1, 2, 3, so the
    // rule acts on the third signal and next on the sixth.
    const std::int64_t count = (earlier ? std::get<std::int64_t>(*earlier) : 0) + 1;
    counts.Set(rule.Id, count);
    // Amount can change between signals, so the count may already be past it: if it drops from 5
    // to 2 after three signals, the fourth one acts.
    if (count < rule.Amount->Get(signal.Context)) continue;
    // The reset comes before the action. If the action removed this rule, a later reset would
    // bring back the entry that OnModifierRemoved had deleted.
    counts.Set(rule.Id, std::int64_t{0});
    rule.ToPerform->TryExecute(signal.Context, SourceType::Unknown);
  }
}

template <class Signal, std::derived_from<EverySignalAmountModifier> Modifier>
void EverySignalAmountModifierHandler<Signal, Modifier>::OnModifierRemoved(const IGameContext& context,
                                                                           const Modifier& modifier) {
  // A rule that joins again with the same id therefore starts a full new count.
  context.Game()->Parameters.ModifierValues.Remove(modifier.Id);
}

// The template's bodies are only in this file and the header declares these two as extern, so
// another signal and modifier pair needs a line in both places.
template class EverySignalAmountModifierHandler<PreSpinEndedSignal, EverySpinAmountModifier>;
template class EverySignalAmountModifierHandler<StageCompletedSignal, EveryStageAmountModifier>;

}  // namespace engine
