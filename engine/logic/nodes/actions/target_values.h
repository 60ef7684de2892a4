// Actions that change what the target counts, remembers and earns. Gains and multipliers exist only in a spin, so the
// actions for them throw outside of one.
#pragma once

#include "engine/logic/nodes/actions/action.h"

namespace engine {

// The change grows with the stake.
class ChangeCounterAction final : public BaseSpinAction {
 public:
  platform::Ref<const IValueProvider<std::int32_t>> ToAdd;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ChangeCounterAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// The change doesn't grow with the stake. The action sends an additional event with the number that was asked for,
// after the event of the change, if there was one.
class SetCounterAction final : public BaseSpinAction {
 public:
  platform::Ref<const IValueProvider<float>> ToSet;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SetCounterAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Adds coins to the target's cell.
class AddManaAction final : public BaseSpinAction {
 public:
  platform::Ref<const IValueProvider<std::int32_t>> Value;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddManaAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Multiplies what the target's cell earns.
class IncreaseMultiplierAction final : public BaseSpinAction {
 public:
  platform::Ref<const IValueProvider<float>> ToIncrease;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<IncreaseMultiplierAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Stores a number on the target for the rest of the spin; see TemporaryVariableState.
class SetTemporaryVariableAction final : public BaseSpinAction {
 public:
  platform::Ref<const IValueProvider<float>> ValueToSet;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SetTemporaryVariableAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Marks the target for the rest of the run, so that an effect happens to it only once.
class SetActivatedAction final : public BaseSpinAction {
 public:
  static void Describe(platform::Description<SetActivatedAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

}  // namespace engine
