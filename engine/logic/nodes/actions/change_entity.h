// Actions that boost, upgrade or transform a symbol. An upgrade or a booster takes effect from the next spin on.
#pragma once

#include "engine/config/entities/booster_pack.h"
#include "engine/logic/nodes/actions/action.h"
#include "engine/model/primitives/constant_providers.h"

namespace engine {

// Draws from the symbols that can carry a booster and have none.
class BoostRandomSymbolsAction final : public BaseSpinAction {
 public:
  platform::Ref<const IBoosterIdProvider> BoosterProvider;  // evaluated for each symbol
  platform::Ref<const IValueProvider<std::int32_t>> SymbolsToBoost = Constant(1);
  // Draws from the source's neighbours instead of the whole inventory.
  bool RequireAdjacency = false;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BoostRandomSymbolsAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Marks the target as upgraded, even if content has no upgrade for it.
class UpgradeSymbolAction final : public BaseSpinAction {
 public:
  static void Describe(platform::Description<UpgradeSymbolAction>& type);

 private:
  bool TryExecuteInternal(IGameSpinContext& context) const override;
};

// Turns the source into another symbol, if the player has unlocked that one.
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
