// Actions that change a run's luck, board, balance and rules.
#pragma once

#include "engine/logic/nodes/actions/action.h"
#include "engine/model/primitives/constant_providers.h"
#include "engine/model/primitives/vector2.h"

namespace engine {

class IGameModifier;

// Evaluates the amount twice: once to see whether there is any, and once more to add it.
class IncreaseLuckAction final : public BaseSpinAction {
 public:
  platform::Ref<const IValueProvider<float>> AmountToAdd = Constant(0.1f);

  static void Describe(platform::Description<IncreaseLuckAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Reports success even if the board cannot grow to that size.
class ChangeBoardSizeAction final : public BaseAction {
 public:
  SimpleVector2Int BoardSize;
  bool ShouldForceChange = false;  // may exceed the run's limit

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ChangeBoardSizeAction>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

// Adds coins to the stage's balance, or takes some if there are enough. Each execution evaluates the amount three times
// and uses the last value.
class AddStageBalanceAction final : public BaseAction {
 public:
  platform::Ref<const IValueProvider<std::int32_t>> AmountToAdd;

  bool IsActionEligible(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddStageBalanceAction>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

// Calculates in single precision and cuts to whole coins, so a large balance loses its last digits.
class MultiplyBalanceAction final : public BaseAction {
 public:
  float NewBalanceRatio = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<MultiplyBalanceAction>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

// If the modifier is active already, that is logged and it is not added again.
class ActivateGameModifierAction final : public BaseAction {
 public:
  platform::Ref<const IGameModifier> Modifier;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ActivateGameModifierAction>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

}  // namespace engine
