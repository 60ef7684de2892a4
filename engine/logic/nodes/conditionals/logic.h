// Conditions made of other conditions, of numbers, or of chance.
#pragma once

#include <cstdint>

#include "engine/logic/nodes/conditionals/conditional.h"
#include "platform/core/enumeration.h"

namespace engine {

struct ConstantConditional final : BaseConditional {
  explicit ConstantConditional(bool value = false) : Value(value) {}

  bool Value;

  bool ExecuteInternal(IGameSpinContext&) const override { return Value; }
  static void Describe(platform::Description<ConstantConditional>& type);
};

struct AndConditional final : BaseConditionalContainer {
  static void Describe(platform::Description<AndConditional>& type);
};

// Stops at the first part that is true.
struct OrConditional final : BaseConditionalContainer {
  bool ExecuteInternal(IGameSpinContext& context) const override;
  static void Describe(platform::Description<OrConditional>& type);
};

struct NotConditional final : BaseConditional {
  platform::Ref<const BaseConditional> Conditional;

  bool ExecuteInternal(IGameSpinContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<NotConditional>& type);
};

// The same condition under another name that content uses.
struct InversedConditional final : BaseConditional {
  platform::Ref<const BaseConditional> ToInverse;

  bool ExecuteInternal(IGameSpinContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<InversedConditional>& type);
};

// Evaluates a condition with source and target swapped, because most conditions look at the target. If one of them is
// absent, the other takes both roles.
struct ConditionalWithSwappedSelfAndTarget final : BaseConditional {
  platform::Ref<const BaseConditional> Conditional;

  bool ExecuteInternal(IGameSpinContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ConditionalWithSwappedSelfAndTarget>& type);
};

enum class NumericComparisonType : std::int32_t { LesserThan, LesserThanEqual, Equal, GreaterThan, GreaterThanEqual };
constexpr auto ValuesOf(NumericComparisonType) {
  using enum NumericComparisonType;
  return platform::Enumeration<LesserThan, LesserThanEqual, Equal, GreaterThan, GreaterThanEqual>;
}

struct NumericConditional final : BaseConditional {
  NumericComparisonType Type = NumericComparisonType::LesserThan;
  platform::Ref<const IValueProvider<float>> A;
  platform::Ref<const IValueProvider<float>> B;

  bool ExecuteInternal(IGameSpinContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<NumericConditional>& type);
};

// Always takes one draw. The chance grows with the stake, unless the source ignores the stake or there is no source.
struct RandomChanceConditional final : BaseConditional {
  platform::Ref<const IValueProvider<float>> Chance;

  bool ExecuteInternal(IGameSpinContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RandomChanceConditional>& type);
};

}  // namespace engine
