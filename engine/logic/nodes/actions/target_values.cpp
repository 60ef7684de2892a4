/*
 * Carries out the actions that change what a target counts, remembers and earns. Each one
 * evaluates its value provider, if it has one, against the context of the spin, hands the number
 * to the game logic or writes it on the target, and reports success. Counters, gains and
 * multipliers go through the logic controller, while the temporary variable and the activated mark
 * are written straight to the target. The setup checks look at the providers beforehand, because
 * the execution uses them without a null check.
 */
#include "engine/logic/nodes/actions/target_values.h"

#include "engine/foundations/math_utils.h"
#include "engine/logic/nodes/base/temporary_variable.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/events/game_events.h"
#include "engine/model/logic_states.h"
#include "engine/model/primitives/constant_providers.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

// The stake is applied inside AddToEntityCounter, because ignoreSpinInvestment is false here.
// SetCounterAction passes true for the same parameter.
bool ChangeCounterAction::TryExecuteInternal(IGameSpinContext& context) const {
  context.Logic().AddToEntityCounter(context, ToAdd->Get(context), /*ignoreSpinInvestment=*/false);
  return true;
}

void ChangeCounterAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsNotNull(ToAdd, "ToAdd is null", source);
  assert.AssertIntegrity(ToAdd, source, false);
  // The limit exists because items pay counters out one by one.
  const auto constant = platform::As<const ConstantIntValueProvider>(ToAdd);
  // Only a constant can be compared before a run; a provider of another kind passes, as its value
  // depends on the context. The limit is inclusive and applies before the stake: 10,000 passes and
  // 10,001 is reported.
  assert.IsTrue(!constant || constant->Value <= 10'000, "[ChangeCounterAction] ToAdd <= 10000", source);
}

void ChangeCounterAction::Describe(Description<ChangeCounterAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.ChangeCounterAction", "Varnhold.GameLogic")
      .Base<BaseSpinAction>()
      .Member<&ChangeCounterAction::ToAdd>("ToAdd");
}

// Turns the wanted number into a difference, because the logic only adds to counters. With a
// counter of 7 and a wanted 3, it adds -4. The target must exist.
bool SetCounterAction::TryExecuteInternal(IGameSpinContext& context) const {
  // Has to be read before the counter is changed, since both the difference and the event need the
  // old number.
  const std::int32_t previous = context.Target()->WrappedEntity().Counter();
  const auto wanted = CutToWhole<std::int32_t>(ToSet->Get(context));
  IGameLogicController& logic = context.Logic();
  // The minimum prevents an overflow, which would turn a large decrease into an increase.
  const auto change = std::max<std::int64_t>(std::int64_t{wanted} - previous, std::numeric_limits<std::int32_t>::min());
  // The subtraction is done in 64 bits, so the cast comes last. From 2,000,000,000 to
  // -2,000,000,000 the difference is -4,000,000,000, which is raised to -2,147,483,648; a bare
  // cast would give 294,967,296. The stake must be ignored here, or the counter would miss the
  // wanted number.
  logic.AddToEntityCounter(context, static_cast<std::int32_t>(change), /*ignoreSpinInvestment=*/true);
  // The event object is only built when events are written. It carries the wanted number and not a
  // fresh reading of the counter.
  if (logic.WritesEvents()) {
    logic.RegisterEvent(context, platform::Make<CounterChangedEvent>(CreateEventSourceContext(context), previous,
                                                                     wanted, context.Target()->InstanceId()));
  }
  return true;
}

void SetCounterAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsNotNull(ToSet, "ToSet is null", source);
  assert.AssertIntegrity(ToSet, source, false);
}

void SetCounterAction::Describe(Description<SetCounterAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.SetCounterAction", "Varnhold.GameLogic")
      .Base<BaseSpinAction>()
      .Member<&SetCounterAction::ToSet>("ToSet");
}

bool AddManaAction::TryExecuteInternal(IGameSpinContext& context) const {
  context.Logic().AddValueGain(context, Value->Get(context), /*logInHistory=*/true);
  return true;
}

void AddManaAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsNotNull(Value, "Value is null", source);
  assert.AssertIntegrity(Value, source, false);
}

void AddManaAction::Describe(Description<AddManaAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.AddManaAction", "Varnhold.GameLogic")
      .Base<BaseSpinAction>()
      .Member<&AddManaAction::Value>("Value")
      .Tagged(LogicConstraintAttribute{GameLogicStateType::MidSpin});
}

// ToIncrease is a factor and not an amount to add: 2 doubles the gain, and 1 leaves it as it is.
bool IncreaseMultiplierAction::TryExecuteInternal(IGameSpinContext& context) const {
  context.Logic().MultiplyGain(context, ToIncrease->Get(context));
  return true;
}

void IncreaseMultiplierAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                   Ptr<const Object> source) const {
  assert.IsNotNull(ToIncrease, "ToIncrease is null", source);
  assert.AssertIntegrity(ToIncrease, source, false);
}

void IncreaseMultiplierAction::Describe(Description<IncreaseMultiplierAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.IncreaseMultiplierAction", "Varnhold.GameLogic")
      .Base<BaseSpinAction>()
      .Member<&IncreaseMultiplierAction::ToIncrease>("ToIncrease")
      .Tagged(LogicConstraintAttribute{GameLogicStateType::MidSpin});
}

bool SetTemporaryVariableAction::TryExecuteInternal(IGameSpinContext& context) const {
  // Evaluated before the state is written, so a provider that reads the same variable still gets
  // the earlier number. With 3 stored, a provider that adds 1 to it stores 4.
  const float value = ValueToSet->Get(context);
  context.Target()->Components().GetOrCreateState<TemporaryVariableState>().Value = value;
  return true;
}

void SetTemporaryVariableAction::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                     Ptr<const Object> source) const {
  assert.AssertIntegrity(ValueToSet, source, false);
}

void SetTemporaryVariableAction::Describe(Description<SetTemporaryVariableAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.SetTemporaryVariableAction", "Varnhold.GameLogic")
      .Base<BaseSpinAction>()
      .Member<&SetTemporaryVariableAction::ValueToSet>("ValueToSet");
}

// Sets the mark that WasActivatedConditional reads. Setting it again changes nothing, so it is up
// to the content to test the mark before the effect.
bool SetActivatedAction::TryExecuteInternal(IGameSpinContext& context) const {
  context.Target()->WrappedEntity().WasActivated = true;
  return true;
}

void SetActivatedAction::Describe(Description<SetActivatedAction>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.SetActivatedAction", "Varnhold.GameLogic").Base<BaseSpinAction>();
}

}  // namespace engine
