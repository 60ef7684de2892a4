/*
 * Decides whether an action may run and carries out its sub-actions. A spin action first obtains a
 * spin context, the caller's or a scratch one, and only then checks eligibility and runs its body.
 * Containers end up in one shared routine that runs their whole list. Looping actions share a
 * per-thread pass counter, which they reach through a live Repetition object.
 */
#include "engine/logic/nodes/actions/action.h"

#include "engine/logic/spin/non_deal_game_logic.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

bool ExecuteAll(const ActionList& actions, const IGameContext& context, SourceType sourceType) {
  bool didAct = false;
  for (const auto& action : actions) didAct |= action->TryExecute(context, sourceType);
  return didAct;
}

}  // namespace

bool BaseSpinAction::TryExecute(const IGameContext& context, SourceType) const {
  Ptr<IGameSpinContext> spin = context.AsSpinContext();
  if (!spin) spin = CreateScratchContext(context);
  // The switch comes before the eligibility check, so that the check and the body see the same
  // target.
  if (PerformOnSourceItem) spin = spin->CreateNewContext(nullptr, spin->Source());
  return IsActionEligible(*spin) && TryExecuteInternal(*spin);
}

void BaseSpinAction::Describe(platform::Description<BaseSpinAction>& type) {
  type.Member<&BaseSpinAction::PerformOnSourceItem>("PerformOnSourceItem");
}

bool BaseActionContainer::IsActionEligible(const IGameContext& context) const {
  const auto isEligible = [&](const auto& action) { return action->IsActionEligible(context); };
  // An empty list passes all_of, so the emptiness test below is what makes a container without
  // sub-actions ineligible.
  if (EligibleOnlyIfAllSubActionsEligible && !std::ranges::all_of(SubActions, isEligible)) return false;
  return (!Condition || Condition->Get(context)) && !SubActions.empty();
}

bool BaseActionContainer::TryExecuteContainer(const IGameContext& context, SourceType sourceType) const {
  return IsActionEligible(context) && ExecuteAll(SubActions, context, sourceType);
}

void BaseActionContainer::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(Condition, source, true);
  assert.AssertIntegrity(SubActions, source, false);
}

void BaseActionContainer::Describe(platform::Description<BaseActionContainer>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.BaseActionContainer", "Varnhold.GameLogic")
      .Member<&BaseActionContainer::Condition>("Condition")
      .Member<&BaseActionContainer::SubActions>("SubActions")
      .Member<&BaseActionContainer::EligibleOnlyIfAllSubActionsEligible>("EligibleOnlyIfAllSubActionsEligible");
}

bool BaseSpinActionContainer::ExecuteContainer(const IGameContext& context) const {
  // Tested here and not in IsActionEligible, so that a derived action can call this once per
  // target, each time with that target's context.
  if (SubActions.empty() || (Condition && !Condition->Get(context))) return false;
  return ExecuteAll(SubActions, context, SourceType::Unknown);
}

void BaseSpinActionContainer::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                  Ptr<const Object> source) const {
  assert.AssertIntegrity(Condition, source, true);
  assert.AssertIntegrity(SubActions, source, false);
}

void BaseSpinActionContainer::Describe(platform::Description<BaseSpinActionContainer>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Actions.BaseSpinActionContainer", "Varnhold.GameLogic")
      .Base<BaseSpinAction>()
      .Member<&BaseSpinActionContainer::Condition>("Condition")
      .Member<&BaseSpinActionContainer::SubActions>("SubActions");
}

std::int32_t ToRepetitions(float amount) {
  // 2.9 gives 2 and 0.5 gives 0. NaN fails both comparisons and gives 0 too. The bound is 2^31, so
  // the cast never gets a value above the range of int32.
  return amount > 0 && amount < 0x1p31f ? static_cast<std::int32_t>(amount) : 0;
}

void Repetition::Count() const {
  constexpr int Limit = 10'000;
  // Tested before counting, so 10,000 passes succeed and the next call throws. An outer loop of
  // 100 around an inner loop of 99 uses 100 * (1 + 99) = 10,000 and just fits.
  if (_passes == Limit) throw platform::Exception("An action keeps repeating itself");
  ++_passes;
}

}  // namespace engine
