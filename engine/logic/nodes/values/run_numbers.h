// Numbers of the run as it stands. They need no spin; without a run they throw, unless they say otherwise.
#pragma once

#include <cstdint>

#include "engine/contracts/context.h"
#include "platform/core/described.h"

namespace engine {

struct BaseRunValueProvider : IValueProvider<std::int32_t> {
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
};

// The spins that the stage grants, before modifiers.
struct BaseCurrentStageSpinAmountIntValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<BaseCurrentStageSpinAmountIntValueProvider>& type);
};

// After modifiers. Without a run, logs that and answers 0.
struct CurrentStageCostValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<CurrentStageCostValueProvider>& type);
};

// The coins gathered in this stage, or the largest number that fits.
struct CurrentBalanceValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<CurrentBalanceValueProvider>& type);
};

// In the player's life. Without a run, logs that and answers the largest number.
struct GamesPlayedValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<GamesPlayedValueProvider>& type);
};

struct GetBoardWidthIntValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<GetBoardWidthIntValueProvider>& type);
};

struct GetBoardHeightIntValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<GetBoardHeightIntValueProvider>& type);
};

struct SpinNumberInStageValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<SpinNumberInStageValueProvider>& type);
};

// In this stage. A spin counts until it has been evaluated, with all that is staked on it.
struct SpinsLeftValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<SpinsLeftValueProvider>& type);
};

// In the whole run.
struct SpinsCompletedValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<SpinsCompletedValueProvider>& type);
};

struct StagesCompletedValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<StagesCompletedValueProvider>& type);
};

// A number that modifiers may raise or lower: the default, plus the variables that they have set for the entity and for
// each group that it is in.
struct FromModifierFloatValueProvider final : IValueProvider<float> {
  platform::Guid EntityId;
  float DefaultValue = 0;

  float Get(const IGameContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<FromModifierFloatValueProvider>& type);
};

}  // namespace engine
