// Actions that boost, upgrade or transform a symbol. An upgrade's components begin to act with the next spin, and so do
// a booster's, except where the best-paying symbols get it.
#pragma once

#include "engine/config/entities/booster_pack.h"
#include "engine/logic/nodes/actions/action.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

// Chooses among the symbols that can carry a booster and have none.
class BoostRandomSymbolsAction final : public BaseSpinAction {
 public:
  platform::Ref<const IBoosterIdProvider> BoosterProvider;  // asked for each symbol
  platform::Ref<const IValueProvider<std::int32_t>> SymbolsToBoost = Constant(1);
  // Among the source's neighbours, instead of the whole inventory.
  bool RequireAdjacency = false;
  // Those that have earned most in this spin, and none that has earned nothing. The booster counts in it already: who
  // takes it for a stage's last spin needs it there. Where nobody has earned anything, as between two spins, chance
  // alone decides.
  bool BestPaying = false;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BoostRandomSymbolsAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Marks the target as upgraded, also where content has no upgrade for it.
class UpgradeSymbolAction final : public BaseSpinAction {
 public:
  static void Describe(platform::Description<UpgradeSymbolAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// The source becomes another symbol, if the player has unlocked that.
class TransformSelfAction final : public BaseSpinAction {
 public:
  platform::Ref<const IValueProvider<platform::Guid>> TransformTo;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<TransformSelfAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

}  // namespace engine
