// Rules that act at moments of a run between its spins.
#pragma once

#include "engine/logic/modifiers/modifier_handler.h"
#include "engine/logic/modifiers/modifier_metadata.h"
#include "engine/logic/modifiers/rules/rule_modifier.h"

namespace engine {

// Acts after the starting symbols have been added, before the first stage starts.
class OnNewGameStartedModifier final : public BaseRuleGameModifier {
 public:
  static void Describe(platform::Description<OnNewGameStartedModifier>& type);
};

class OnNewGameStartedModifierHandler final
    : public BaseModifierHandler<OnNewGameStartedModifier, NewGameStartedSignal> {
  using BaseModifierHandler::OnSignalReceived;
  void OnSignalReceived(const NewGameStartedSignal& signal) override;
};

// Acts before the number of the stage's spins is set. It is the only rule that passes its source on to its actions,
// because a picker shows it.
class OnStageStartedModifier final : public BaseRuleGameModifier {
 public:
  OnStageStartedModifier() = default;
  OnStageStartedModifier(const platform::Guid& id, SourceType source,
                         platform::Ref<const BaseActionContainer> toPerform);

  static void Describe(platform::Description<OnStageStartedModifier>& type);
};

class OnStageStartedModifierMetadata final : public BaseGameModifierMetadata {
 public:
  platform::Ref<const BaseActionContainer> ToPerform = platform::Make<BaseActionContainer>();

  platform::Ref<const IGameModifier> CreateModifier(SourceType sourceType) const override;

  static void Describe(platform::Description<OnStageStartedModifierMetadata>& type);
};

class OnStageStartedModifierHandler final : public BaseModifierHandler<OnStageStartedModifier, NewStageStartedSignal> {
  using BaseModifierHandler::OnSignalReceived;
  void OnSignalReceived(const NewStageStartedSignal& signal) override;
};

// Acts when a stage is paid, before its rewards and its end event.
class PostStagePaymentModifier final : public BaseRuleGameModifier {
 public:
  static void Describe(platform::Description<PostStagePaymentModifier>& type);
};

class PostStagePaymentModifierHandler final
    : public BaseModifierHandler<PostStagePaymentModifier, StageCompletedSignal> {
  using BaseModifierHandler::OnSignalReceived;
  void OnSignalReceived(const StageCompletedSignal& signal) override;
};

// The picked entity is both source and target. Skipping a picker doesn't count.
class OnEntityPickModifier final : public BaseRuleGameModifier {
 public:
  static void Describe(platform::Description<OnEntityPickModifier>& type);
};

class OnEntityPickModifierHandler final : public BaseModifierHandler<OnEntityPickModifier, EntityPickedSignal> {
  using BaseModifierHandler::OnSignalReceived;
  void OnSignalReceived(const EntityPickedSignal& signal) override;
};

}  // namespace engine
