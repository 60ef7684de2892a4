// Actions that change what the target counts, remembers and earns. Gains and multipliers exist only in a spin, and
// throw outside of one.
#pragma once

#include "engine/logic/nodes/actions/action.h"

namespace engine {

// The amount grows with the stake.
class ChangeCounterAction final : public BaseSpinAction {
 public:
  platform::Ref<const IValueProvider<std::int32_t>> ToAdd;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ChangeCounterAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Whatever the stake. After the event of the change, if there was one, it tells the number that was asked for.
class SetCounterAction final : public BaseSpinAction {
 public:
  platform::Ref<const IValueProvider<float>> ToSet;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SetCounterAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Coins for the target's cell.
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

// A number that the target keeps for the rest of the spin, where only the item that has noted it finds it.
class SetTemporaryVariableAction final : public BaseSpinAction {
 public:
  platform::Ref<const IValueProvider<float>> ValueToSet;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SetTemporaryVariableAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Marks the target for the rest of the run, for what is to happen to it only once.
class SetActivatedAction final : public BaseSpinAction {
 public:
  static void Describe(platform::Description<SetActivatedAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

}  // namespace engine
