// Numbers computed from other numbers. Each of those is evaluated once, in the order in which they are listed.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/contracts/context.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/core/described.h"

namespace engine {

// Floor cuts towards zero, and Round rounds halves to the even neighbour. A number that doesn't fit becomes the nearest
// one that does.
struct FloatToIntValueProvider final : IValueProvider<std::int32_t> {
  platform::Ref<const IValueProvider<float>> WrappedProvider;
  RoundingType Rounding = RoundingType::Floor;

  std::int32_t Get(const IGameContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<FloatToIntValueProvider>& type);
};

struct IntToFloatValueProvider final : IValueProvider<float> {
  platform::Ref<const IValueProvider<std::int32_t>> WrappedProvider;

  float Get(const IGameContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<IntToFloatValueProvider>& type);
};

// Both evaluate the number once, now, and return the result as a constant. AsInt cuts towards zero.
platform::Ref<const IValueProvider<std::int32_t>> AsInt(const IValueProvider<float>& provider,
                                                        const IGameContext& context);
platform::Ref<const IValueProvider<float>> AsFloat(const IValueProvider<std::int32_t>& provider,
                                                   const IGameContext& context);

// Rounds towards zero, to a multiple of `Rounding`. If that is 0, the value stays as it is.
struct RoundIntValueProvider final : IValueProvider<std::int32_t> {
  platform::Ref<const IValueProvider<std::int32_t>> OriginalValue;
  platform::Ref<const IValueProvider<std::int32_t>> Rounding;

  std::int32_t Get(const IGameContext& context) const override;
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  static void Describe(platform::Description<RoundIntValueProvider>& type);
};

enum class MathLogicType : std::int32_t { Add, Subtract, Divide, Multiply, Max, Min };
constexpr auto ValuesOf(MathLogicType) {
  using enum MathLogicType;
  return platform::Enumeration<Add, Subtract, Divide, Multiply, Max, Min>;
}

// Throws for an unknown operation.
float Combine(float left, MathLogicType logic, float right);

// Combines the values from left to right, in single precision. The result is 0 when there are no values.
struct MathLogicValueProvider final : IValueProvider<float> {
  std::vector<platform::Ref<const IValueProvider<float>>> Values;
  MathLogicType Logic = MathLogicType::Add;

  float Get(const IGameContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<MathLogicValueProvider>& type);
};

enum class AggregationType : std::int32_t { Min, Max, Sum };
constexpr auto ValuesOf(AggregationType) {
  using enum AggregationType;
  return platform::Enumeration<Min, Max, Sum>;
}

// Sums in double precision. Min and Max throw when there are no values.
struct AggregatedValueProvider final : IValueProvider<float> {
  AggregationType Type = AggregationType::Min;
  std::vector<platform::Ref<const IValueProvider<float>>> Values;

  float Get(const IGameContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AggregatedValueProvider>& type);
};

struct PowerOfValueProvider final : IValueProvider<float> {
  platform::Ref<const IValueProvider<float>> Base;
  platform::Ref<const IValueProvider<float>> Power;

  float Get(const IGameContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<PowerOfValueProvider>& type);
};

}  // namespace engine
