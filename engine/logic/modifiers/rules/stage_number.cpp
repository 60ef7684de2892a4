/*
 * Runs a rule's actions at a given stage, either when the stage starts or when a given spin of it
 * ends. Both signals lead to PerformDueRules, which compares the stage and the spin number with
 * each active rule. A rule that joins late is handled apart, in OnModifierAdded, since the signal
 * it waits for may already have passed.
 */
#include "engine/logic/modifiers/rules/stage_number.h"

#include "engine/contracts/scratch_context.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

void OnStageNumberStartedModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                       Ptr<const Object> source) const {
  // This override replaces the base check, so it must call it for ToPerform to be checked at all.
  BaseRuleGameModifier::AssertSetupValidity(assert, container, source);
  assert.IsTrue(StageNumber > 0, "[OnStageNumberStartedModifier] StageNumber >= 1", source);
  assert.IsTrue(!spinNumber || *spinNumber > 0, "[OnStageNumberStartedModifier] spinNumber >= 1 or null", source);
}

void OnStageNumberStartedModifier::Describe(Description<OnStageNumberStartedModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.OnStageNumberStartedModifier", "Varnhold.GameLogic")
      .Base<BaseRuleGameModifier>()
      .Member<&OnStageNumberStartedModifier::StageNumber>("StageNumber")
      .Member<&OnStageNumberStartedModifier::spinNumber>("spinNumber")
      .Member<&OnStageNumberStartedModifier::ActivateImmediatelyIfRegisteredInRelevantStage>(
          "ActivateImmediatelyIfRegisteredInRelevantStage");
}

void OnStageNumberStartedModifierHandler::OnModifierAdded(const IGameContext& context,
                                                          const OnStageNumberStartedModifier& modifier) {
  const GameStageData& stage = context.Game()->StageData;
  // The index counts from 0 and StageNumber from 1, so index 2 is stage 3.
  const std::int32_t stageNumber = stage.StageMetaDataIndex + 1;
  if (!modifier.ActivateImmediatelyIfRegisteredInRelevantStage || stageNumber < modifier.StageNumber) return;
  // The spin matters only within the rule's own stage. For stage 3 and spin 2, joining at spin 2
  // of stage 3 acts, joining at spin 3 doesn't, and joining in stage 4 acts at any spin. Without a
  // spinNumber nothing counts as passed.
  const bool hasSpinPassed = modifier.spinNumber && *modifier.spinNumber < stage.CurrentStageSpinNumber;
  if (stageNumber == modifier.StageNumber && hasSpinPassed) return;
  modifier.ToPerform->TryExecute(CreateScratchContext(context), SourceType::Unknown);
}

void OnStageNumberStartedModifierHandler::OnSignalReceived(const NewStageStartedSignal& signal) {
  // No spin number selects the rules that have none; those with one wait for their spin to end.
  PerformDueRules(signal.Context, std::nullopt);
}

void OnStageNumberStartedModifierHandler::OnSignalReceived(const SpinEndedSignal& signal) {
  PerformDueRules(signal.Context, signal.Context.Game()->StageData.CurrentStageSpinNumber);
}

void OnStageNumberStartedModifierHandler::PerformDueRules(const IGameContext& context,
                                                          std::optional<std::int32_t> spinNumber) {
  const Game& game = *context.Game();
  Ptr<IGameSpinContext> scratch;  // created only when it is needed, because hardly any spin needs one
  for (const auto& rule : GetAllRelevantModifiers(game)) {
    // Two optionals are equal if both are empty or both hold the same number. A rule for spin 5 is
    // therefore passed over at the stage start and after spin 4, and a rule without a spin never
    // acts at a spin's end.
    if (rule.StageNumber != game.StageData.StageMetaDataIndex + 1 || rule.spinNumber != spinNumber) continue;
    // All rules due in this call share the one context, so what an action leaves in it is there
    // for the next rule.
    if (!scratch) scratch = CreateScratchContext(context);
    rule.ToPerform->TryExecute(*scratch, SourceType::Unknown);
  }
}

}  // namespace engine
