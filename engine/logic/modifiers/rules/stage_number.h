#pragma once

#include "engine/logic/modifiers/modifier_handler.h"
#include "engine/logic/modifiers/rules/rule_modifier.h"

namespace engine {

// Acts when a certain stage starts, or after a certain spin of it. An endless run repeats the last stage, and a rule
// for that stage acts each time.
class OnStageNumberStartedModifier final : public BaseRuleGameModifier {
 public:
  std::int32_t StageNumber = 0;            // from 1
  std::optional<std::int32_t> spinNumber;  // from 1; a raised stake can skip it
  // Also acts when the modifier joins a run that has already reached the stage, unless the run is in that stage now and
  // past the spin.
  bool ActivateImmediatelyIfRegisteredInRelevantStage = true;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<OnStageNumberStartedModifier>& type);
};

class OnStageNumberStartedModifierHandler final
    : public BaseModifierHandler<OnStageNumberStartedModifier, NewStageStartedSignal, SpinEndedSignal> {
  void OnModifierAdded(const IGameContext& context, const OnStageNumberStartedModifier& modifier) override;
  using BaseModifierHandler::OnSignalReceived;
  void OnSignalReceived(const NewStageStartedSignal& signal) override;
  void OnSignalReceived(const SpinEndedSignal& signal) override;

  static void PerformDueRules(const IGameContext& context, std::optional<std::int32_t> spinNumber);
};

}  // namespace engine
