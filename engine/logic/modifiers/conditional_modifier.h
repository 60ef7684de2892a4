// Modifiers that a world brings along for as long as conditions say. A group is offered to a run once, when that is
// created; one that is refused then, or leaves later, never comes back.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/model/run/modifiers.h"

namespace engine {

class ConditionalGameModifier final : public IConditionalGameModifier {
 public:
  platform::Ref<const BaseConditionalContainer> RegistrationConditional;  // absent: always
  platform::Ref<const BaseConditionalContainer>
      UnregisterationConditional;  // absent: never; spelled as content spells it

  bool IsEligibleForRegistration(const IGameContext& context) const override;
  bool ShouldUnregister(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ConditionalGameModifier>& type);
};

// Asks after every spin and every stage whose time has come.
class ConditionalGameModifierService final : public Receives<SpinEndedSignal, StageCompletedSignal> {
 public:
  void OnSignalReceived(const SpinEndedSignal& signal) override;
  void OnSignalReceived(const StageCompletedSignal& signal) override;
};

}  // namespace engine
