#pragma once

#include "engine/logic/modifiers/modifier_handler.h"
#include "engine/logic/modifiers/rules/rule_modifier.h"

namespace engine {

// Acts when one stage starts, or after one of its spins. An endless run plays the last stage again and again, and a
// rule for that one acts each time.
class OnStageNumberStartedModifier final : public BaseRuleGameModifier {
 public:
  std::int32_t StageNumber = 0;            // from 1
  std::optional<std::int32_t> spinNumber;  // from 1; a raised stake can leap over it
  // Acts also when it joins a run that has reached the stage, unless that is the stage now and its spin has passed.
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
