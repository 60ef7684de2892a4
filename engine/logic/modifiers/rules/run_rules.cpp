/*
 * Runs the actions of rules when a game starts, a stage starts, a stage is completed or an entity
 * is picked. Each handler follows the same path: it takes its signal, goes through the active
 * rules of its own kind and executes their actions in a scratch context made from the signal's
 * context. Stage start rules can also be built from metadata, which gives them an id and a source.
 */
#include "engine/logic/modifiers/rules/run_rules.h"

#include "engine/contracts/scratch_context.h"
#include "engine/model/logic_states.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Guid;
using platform::Make;
using platform::Ptr;
using platform::Ref;

void OnNewGameStartedModifier::Describe(Description<OnNewGameStartedModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.OnNewGameStartedModifier", "Varnhold.GameLogic")
      .Base<BaseRuleGameModifier>()
      .Tagged(LogicStateAttribute{GameLogicStateType::OutOfSpin});
}

void OnNewGameStartedModifierHandler::OnSignalReceived(const NewGameStartedSignal& signal) {
  for (const auto& rule : GetAllRelevantModifiers(*signal.Context.Game())) {
    // The scratch context is created again for each rule, so a rule doesn't work in the context
    // that the one before it used.
    rule.ToPerform->TryExecute(CreateScratchContext(signal.Context), SourceType::Unknown);
  }
}

OnStageStartedModifier::OnStageStartedModifier(const Guid& id, SourceType source,
                                               Ref<const BaseActionContainer> toPerform)
    : BaseRuleGameModifier(id, source) {
  // The base constructor takes only the id and the source, so the actions are set here.
  ToPerform = std::move(toPerform);
}

void OnStageStartedModifier::Describe(Description<OnStageStartedModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.OnStageStartedModifier", "Varnhold.GameLogic")
      .Base<BaseRuleGameModifier>();
}

Ref<const IGameModifier> OnStageStartedModifierMetadata::CreateModifier(SourceType sourceType) const {
  // The modifier takes over the metadata's id and refers to the same actions. Two modifiers made
  // from one metadata object therefore share their actions, and BaseRuleGameModifier won't let
  // them be picked together unless the action list is empty.
  return Make<OnStageStartedModifier>(Id, sourceType, ToPerform);
}

void OnStageStartedModifierMetadata::Describe(Description<OnStageStartedModifierMetadata>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.OnStageStartedModifierMetadata", "Varnhold.GameLogic")
      .Base<BaseGameModifierMetadata>()
      .Member<&OnStageStartedModifierMetadata::ToPerform>("ToPerform");
}

void OnStageStartedModifierHandler::OnSignalReceived(const NewStageStartedSignal& signal) {
  for (const auto& rule : GetAllRelevantModifiers(*signal.Context.Game())) {
    // rule.Source is the value given to CreateModifier. Passing Unknown here, as the other
    // handlers do, would lose it for the picker.
    rule.ToPerform->TryExecute(CreateScratchContext(signal.Context), rule.Source);
  }
}

void PostStagePaymentModifier::Describe(Description<PostStagePaymentModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.PostStagePaymentModifier", "Varnhold.GameLogic")
      .Base<BaseRuleGameModifier>()
      .Tagged(LogicStateAttribute{GameLogicStateType::OutOfSpin});
}

void PostStagePaymentModifierHandler::OnSignalReceived(const StageCompletedSignal& signal) {
  for (const auto& rule : GetAllRelevantModifiers(*signal.Context.Game())) {
    // Rules run one after another on the same game, so a later rule sees what an earlier one
    // changed in the run.
    rule.ToPerform->TryExecute(CreateScratchContext(signal.Context), SourceType::Unknown);
  }
}

void OnEntityPickModifier::Describe(Description<OnEntityPickModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.OnEntityPickModifier", "Varnhold.GameLogic")
      .Base<BaseRuleGameModifier>()
      .Tagged(LogicStateAttribute{GameLogicStateType::OutOfSpin});
}

void OnEntityPickModifierHandler::OnSignalReceived(const EntityPickedSignal& signal) {
  const Ptr<IEntityDecorator> picked = signal.PickedEntity;
  // Without an entity there is nothing to act as source and target, so no rule runs.
  if (!picked) return;
  for (const auto& rule : GetAllRelevantModifiers(*signal.Context.Game())) {
    // The scratch context comes first because the signal arrives outside a spin; the second
    // context is derived from it and adds the picked entity in both roles.
    rule.ToPerform->TryExecute(CreateScratchContext(signal.Context).CreateNewContext(picked, picked),
                               SourceType::Unknown);
  }
}

}  // namespace engine
