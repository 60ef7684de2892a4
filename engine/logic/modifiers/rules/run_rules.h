// Rules for the moments of a run that lie between its spins.
#pragma once

#include "engine/logic/modifiers/modifier_handler.h"
#include "engine/logic/modifiers/modifier_metadata.h"
#include "engine/logic/modifiers/rules/rule_modifier.h"

namespace engine {

// After the starting symbols have come, before the first stage starts.
class OnNewGameStartedModifier final : public BaseRuleGameModifier {
 public:
  static void Describe(platform::Description<OnNewGameStartedModifier>& type);
};

class OnNewGameStartedModifierHandler final
    : public BaseModifierHandler<OnNewGameStartedModifier, NewGameStartedSignal> {
  using BaseModifierHandler::OnSignalReceived;
  void OnSignalReceived(const NewGameStartedSignal& signal) override;
};

// Before the stage's spins are counted out. Alone among the rules it tells its actions its source, which a picker
// shows.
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

// When a stage is paid, before its rewards and its end event.
class PostStagePaymentModifier final : public BaseRuleGameModifier {
 public:
  static void Describe(platform::Description<PostStagePaymentModifier>& type);
};

class PostStagePaymentModifierHandler final
    : public BaseModifierHandler<PostStagePaymentModifier, StageCompletedSignal> {
  using BaseModifierHandler::OnSignalReceived;
  void OnSignalReceived(const StageCompletedSignal& signal) override;
};

// What was picked is both source and target. A skip is no pick.
class OnEntityPickModifier final : public BaseRuleGameModifier {
 public:
  static void Describe(platform::Description<OnEntityPickModifier>& type);
};

class OnEntityPickModifierHandler final : public BaseModifierHandler<OnEntityPickModifier, EntityPickedSignal> {
  using BaseModifierHandler::OnSignalReceived;
  void OnSignalReceived(const EntityPickedSignal& signal) override;
};

}  // namespace engine
