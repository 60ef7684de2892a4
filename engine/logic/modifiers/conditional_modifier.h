// Modifiers that a world adds to its runs for as long as conditions hold. Each group is offered to a run once, when the
// run is created. A group that is refused then, or that leaves later, never comes back.
#pragma once

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/model/run/modifiers.h"

namespace engine {

class ConditionalGameModifier final : public IConditionalGameModifier {
 public:
  platform::Ref<const BaseConditionalContainer> RegistrationConditional;  // when absent, the group always joins
  platform::Ref<const BaseConditionalContainer>
      UnregisterationConditional;  // when absent, the group never leaves; the misspelled name is the one in content

  bool IsEligibleForRegistration(const IGameContext& context) const override;
  bool ShouldUnregister(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ConditionalGameModifier>& type);
};

// Checks after every spin and every stage which groups must leave.
class ConditionalGameModifierService final : public Receives<SpinEndedSignal, StageCompletedSignal> {
 public:
  void OnSignalReceived(const SpinEndedSignal& signal) override;
  void OnSignalReceived(const StageCompletedSignal& signal) override;
};

}  // namespace engine
