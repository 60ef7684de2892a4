// Rules that act every few spins or stages, counted from when they joined the run. The run stores the count under the
// modifier's id.
#pragma once

#include "engine/contracts/actions.h"
#include "engine/logic/modifiers/modifier_handler.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

class EverySignalAmountModifier : public IGameModifier {
 public:
  platform::Ref<const IValueProvider<std::int32_t>> Amount = Constant(3);  // evaluated again every time
  platform::Ref<const IGameLogicAction> ToPerform;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<EverySignalAmountModifier>& type);

 protected:
  EverySignalAmountModifier() = default;
};

// Acts on the spin's board, before the spin is paid.
class EverySpinAmountModifier final : public EverySignalAmountModifier {
 public:
  static void Describe(platform::Description<EverySpinAmountModifier>& type);
};

class EveryStageAmountModifier final : public EverySignalAmountModifier {
 public:
  static void Describe(platform::Description<EveryStageAmountModifier>& type);
};

template <class Signal, std::derived_from<EverySignalAmountModifier> Modifier>
class EverySignalAmountModifierHandler : public BaseModifierHandler<Modifier, Signal> {
  using BaseModifierHandler<Modifier, Signal>::OnSignalReceived;
  void OnSignalReceived(const Signal& signal) final;
  void OnModifierRemoved(const IGameContext& context, const Modifier& modifier) final;
};
extern template class EverySignalAmountModifierHandler<PreSpinEndedSignal, EverySpinAmountModifier>;
extern template class EverySignalAmountModifierHandler<StageCompletedSignal, EveryStageAmountModifier>;

class EverySpinAmountModifierHandler final
    : public EverySignalAmountModifierHandler<PreSpinEndedSignal, EverySpinAmountModifier> {};
class EveryStageAmountModifierHandler final
    : public EverySignalAmountModifierHandler<StageCompletedSignal, EveryStageAmountModifier> {};

}  // namespace engine
