#pragma once

#include "engine/contracts/actions.h"
#include "engine/logic/modifiers/modifier_handler.h"

namespace engine {

// Acts at the end of every spin, before it is paid. Only a ForEveryEntityAction gets the spin's board and can change
// what the spin pays; any other action runs as it would between spins.
class OnSpinModifier final : public IGameModifier {
 public:
  platform::Ref<const IGameLogicAction> ToPerform;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<OnSpinModifier>& type);
};

class OnSpinModifierHandler final : public BaseModifierHandler<OnSpinModifier, PreSpinEndedSignal> {
  using BaseModifierHandler::OnSignalReceived;
  void OnSignalReceived(const PreSpinEndedSignal& signal) override;
};

}  // namespace engine
