// Numbers of the current run. They need no spin. Without a run they throw, unless they say otherwise.
#pragma once

#include <cstdint>

#include "engine/contracts/context.h"
#include "platform/core/described.h"

namespace engine {

struct BaseRunValueProvider : IValueProvider<std::int32_t> {
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
};

// The number of spins that the stage gives, before modifiers.
struct BaseCurrentStageSpinAmountIntValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<BaseCurrentStageSpinAmountIntValueProvider>& type);
};

// The cost of the stage, after modifiers. Without a run, logs an error and returns 0.
struct CurrentStageCostValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<CurrentStageCostValueProvider>& type);
};

// The coins earned in this stage, or the largest number that fits.
struct CurrentBalanceValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<CurrentBalanceValueProvider>& type);
};

// The number of runs that the player has played. Without a run, logs an error and returns the largest number.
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

// The spins left in this stage. The current spin, with its whole stake, counts until it has been evaluated.
struct SpinsLeftValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<SpinsLeftValueProvider>& type);
};

// The number of spins in the whole run.
struct SpinsCompletedValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<SpinsCompletedValueProvider>& type);
};

struct StagesCompletedValueProvider final : BaseRunValueProvider {
  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<StagesCompletedValueProvider>& type);
};

// A number that modifiers can raise or lower: the default value, plus the variables that they have set for the entity
// and for each group that contains it.
struct FromModifierFloatValueProvider final : IValueProvider<float> {
  platform::Guid EntityId;
  float DefaultValue = 0;

  float Get(const IGameContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<FromModifierFloatValueProvider>& type);
};

}  // namespace engine
