// Actions that pay or charge currencies, tokens and rewards.
#pragma once

#include "engine/contracts/rewards.h"
#include "engine/logic/nodes/actions/action.h"
#include "engine/model/enumerations/reward_types.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

// Pays or charges one of the currencies that the player keeps between runs, and adds it to the run's totals. A negative
// amount is a price, which the player must be able to pay.
class AddCurrencyAction final : public BaseAction {
 public:
  platform::Ref<const IValueProvider<std::int32_t>> AmountToAdd;
  platform::Ref<const IValueProvider<MetaGameResourceType>> CurrencyType;

  bool IsActionEligible(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddCurrencyAction>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

// Pays or charges the currency of the run's shop. It is the only action that runs without checking whether it is
// eligible, so content that charges with it must check first.
class AddInGameCurrencyAction final : public IGameLogicAction {
 public:
  platform::Ref<const IValueProvider<std::int32_t>> Amount = Constant(2);

  bool TryExecute(const IGameContext& context, SourceType sourceType) const override;
  bool IsActionEligible(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddInGameCurrencyAction>& type);
};

// Does nothing in a run that cannot remove symbols.
class AddRemoveTokensAction final : public BaseAction {
 public:
  platform::Ref<const IValueProvider<std::int32_t>> Amount = Constant(1);

  bool IsActionEligible(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddRemoveTokensAction>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

// Does nothing in a run that cannot reroll.
class AddRerollTokens final : public BaseAction {
 public:
  platform::Ref<const IValueProvider<std::int32_t>> Amount = Constant(1);

  bool IsActionEligible(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddRerollTokens>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

// Gives rewards, with the run's multiplier. Negative amounts of a currency are prices, which the player must be able to
// pay. Random rewards are drawn once to check that, and again to give them.
class AddRewardToPlayerAction final : public BaseAction {
 public:
  platform::Ref<const IPlayerReward> Rewards;

  bool IsActionEligible(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AddRewardToPlayerAction>& type);

 private:
  bool TryExecuteInternal(const IGameContext& context, SourceType sourceType) const override;
};

}  // namespace engine
