/*
 * Evaluates arithmetic nodes whose operands are providers themselves, so a nested formula is
 * computed recursively, with the same context, on each call of Get. Combine holds the operations
 * on two numbers, and Fold chains it over a list for MathLogicValueProvider and for the Min and
 * Max of AggregatedValueProvider. The setup checks look at the operands ahead of time, because Get
 * uses them without testing them.
 */
#include "engine/logic/nodes/values/arithmetic.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/foundations/math_utils.h"
#include "engine/model/primitives/constant_providers.h"
#include "platform/core/description.h"
#include "platform/core/exception.h"

namespace engine {

using platform::ArgumentException;
using platform::Description;
using platform::Ptr;
using platform::Ref;

float Combine(float left, MathLogicType logic, float right) {
  switch (logic) {
    using enum MathLogicType;
    case Add:
      // Single precision: above 16777216 a float can't hold each whole number, so small addends
      // may vanish in a long chain.
      return left + right;
    case Subtract:
      return left - right;
    case Divide:
      // Dividing by zero doesn't throw. With IEEE floats, 1 / 0 gives infinity and 0 / 0 gives
      // NaN, and either one flows on into the rest of a chain.
      return left / right;
    case Multiply:
      return left * right;
    case Max:
      // Comparisons with NaN are false, so std::max and std::min then return `left`: a NaN that
      // comes first stays, and a later one is ignored.
      return std::max(left, right);
    case Min:
      return std::min(left, right);
  }
  // Each named operation returns above, so only a number outside of the enumeration gets here. A
  // new operation needs its own case.
  throw ArgumentException("There is no operation " + platform::ToString(logic), "Logic");
}

namespace {

// The first value seeds the result, since no neutral start value would suit all operations. 10, 3
// and 2 with Subtract give (10 - 3) - 2 = 5. A single value comes back unchanged, and `logic` is
// then not looked at.
float Fold(std::span<const platform::Ref<const IValueProvider<float>>> values, MathLogicType logic,
           const IGameContext& context) {
  // Has to come before front(), which is undefined for an empty span. Min and Max can get here
  // with an empty list, but MathLogicValueProvider answers that case itself.
  if (values.empty()) throw platform::Exception("There are no values to choose from");
  float result = values.front()->Get(context);
  for (const auto& value : values.subspan(1)) result = Combine(result, logic, value->Get(context));
  return result;
}

}  // namespace

std::int32_t FloatToIntValueProvider::Get(const IGameContext& context) const {
  const float value = WrappedProvider->Get(context);
  // For -2.7, Floor and Ceil both give -2 and Round gives -3. For 2.5 they give 2, 3 and 2. After
  // ceil and nearbyint the number is whole already, so CutToWhole then only has to fit it into the
  // range.
  switch (Rounding) {
    case RoundingType::Floor:
      return CutToWhole<std::int32_t>(value);
    case RoundingType::Ceil:
      return CutToWhole<std::int32_t>(std::ceil(value));
    case RoundingType::Round:
      // nearbyint follows the current floating-point rounding mode. Halves go to the even
      // neighbour in the default mode.
      return CutToWhole<std::int32_t>(std::nearbyint(value));
  }
  throw ArgumentException("There is no rounding " + platform::ToString(Rounding), "Rounding");
}

float IntToFloatValueProvider::Get(const IGameContext& context) const {
  // Whole numbers beyond 2^24 may be rounded here: 16777217 becomes 16777216.
  return static_cast<float>(WrappedProvider->Get(context));
}

Ref<const IValueProvider<std::int32_t>> AsInt(const IValueProvider<float>& provider, const IGameContext& context) {
  return Constant(CutToWhole<std::int32_t>(provider.Get(context)));
}

Ref<const IValueProvider<float>> AsFloat(const IValueProvider<std::int32_t>& provider, const IGameContext& context) {
  return Constant(static_cast<float>(provider.Get(context)));
}

std::int32_t RoundIntValueProvider::Get(const IGameContext& context) const {
  // 64 bits, because the lowest number divided by -1 overflows 32.
  const std::int64_t value = OriginalValue->Get(context);
  const std::int32_t step = Rounding->Get(context);
  // The remainder has the sign of `value`, which is why the result moves towards zero: with step
  // 5, 17 becomes 17 - 2 = 15, and -17 becomes -17 + 2 = -15. The sign of the step makes no
  // difference. The result is never further from zero than the value, so it fits into 32 bits
  // again. Testing for 0 first avoids a division by zero.
  return static_cast<std::int32_t>(step == 0 ? value : value - value % step);
}

float MathLogicValueProvider::Get(const IGameContext& context) const {
  // No values give 0 for each operation, so an empty Multiply is 0 and not 1.
  return Values.empty() ? 0 : Fold(Values, Logic, context);
}

float AggregatedValueProvider::Get(const IGameContext& context) const {
  switch (Type) {
    case AggregationType::Min:
      return Fold(Values, MathLogicType::Min, context);
    case AggregationType::Max:
      return Fold(Values, MathLogicType::Max, context);
    case AggregationType::Sum: {
      // Only the final cast rounds to float. 16777216 + 1 + 1 gives 16777218 here, whereas an Add
      // chain in MathLogicValueProvider stays at 16777216. An empty list sums to 0.
      double sum = 0;
      for (const auto& value : Values) sum += value->Get(context);
      return static_cast<float>(sum);
    }
  }
  throw ArgumentException("There is no aggregation " + platform::ToString(Type), "Type");
}

float PowerOfValueProvider::Get(const IGameContext& context) const {
  const double base = Base->Get(context);
  const double power = Power->Get(context);
  // A negative base with a fractional power gives NaN, and a power of 0 gives 1 for any base, even
  // 0.
  return static_cast<float>(std::pow(base, power));
}

// ---- Checks

void FloatToIntValueProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                  Ptr<const Object> source) const {
  assert.AssertIntegrity(WrappedProvider, source, false);
}

void IntToFloatValueProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                  Ptr<const Object> source) const {
  assert.AssertIntegrity(WrappedProvider, source, false);
}

void MathLogicValueProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  // An empty list is reported at setup, although Get would answer 0 for it.
  assert.IsNotNullOrEmpty(Values, "Values are null or empty.", source);
  assert.AssertIntegrity(Values, source, false);
}

void AggregatedValueProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                  Ptr<const Object> source) const {
  assert.IsNotNullOrEmpty(Values, "Values null or empty.", source);
  assert.AssertIntegrity(Values, source, false);
}

void PowerOfValueProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  // Get dereferences both operands, so neither of them is optional.
  assert.IsTrue(Base && Power, "", nullptr);
  assert.AssertIntegrity(Base, source, true);
  assert.AssertIntegrity(Power, source, true);
}

// ---- Descriptions

void FloatToIntValueProvider::Describe(Description<FloatToIntValueProvider>& type) {
  // The described names are plain strings, independent of the C++ ones. Renaming a field in C++
  // leaves its described name as it is.
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.FloatToIntValueProvider", "Varnhold.GameLogic")
      .Member<&FloatToIntValueProvider::WrappedProvider>("WrappedProvider")
      .Member<&FloatToIntValueProvider::Rounding>("Rounding");
}

void IntToFloatValueProvider::Describe(Description<IntToFloatValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.IntToFloatValueProvider",
             "Varnhold.GameLogic")
      .Member<&IntToFloatValueProvider::WrappedProvider>("WrappedProvider");
}

void RoundIntValueProvider::Describe(Description<RoundIntValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Int.RoundIntValueProvider", "Varnhold.GameLogic")
      .Member<&RoundIntValueProvider::OriginalValue>("OriginalValue")
      .Member<&RoundIntValueProvider::Rounding>("Rounding");
}

void MathLogicValueProvider::Describe(Description<MathLogicValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.MathLogicValueProvider", "Varnhold.GameLogic")
      .Member<&MathLogicValueProvider::Values>("Values")
      .Member<&MathLogicValueProvider::Logic>("Logic");
}

void AggregatedValueProvider::Describe(Description<AggregatedValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.AggregatedValueProvider",
             "Varnhold.GameLogic")
      .Member<&AggregatedValueProvider::Type>("Type")
      .Member<&AggregatedValueProvider::Values>("Values");
}

void PowerOfValueProvider::Describe(Description<PowerOfValueProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.Numeric.Float.PowerOfValueProvider", "Varnhold.GameLogic")
      .Member<&PowerOfValueProvider::Base>("Base")
      .Member<&PowerOfValueProvider::Power>("Power");
}

}  // namespace engine
