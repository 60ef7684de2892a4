/*
 * Rounds whole numbers to multiples of a step, and turns float results into whole numbers. Both
 * formulas take the part beyond the last multiple from one shared helper and subtract it. The
 * batched formula then lets its batch type decide whether to add a full step back, while the float
 * formula first rounds to a whole number and stops at the lower multiple.
 */
#include "engine/logic/nodes/formulas/rounding_formulas.h"

#include <cmath>

#include "engine/foundations/math_utils.h"
#include "platform/core/description.h"
#include "platform/core/exception.h"

namespace engine {

using platform::Ptr;

namespace {

// The result has the sign of number, so subtracting it moves towards zero: -7 with step 5 gives
// -2, and -7 - (-2) = -5.
std::int32_t Remainder(std::int32_t number, std::int32_t step) {
  // Dividing by zero with % is undefined in C++, so it has to be stopped before the division.
  if (step == 0) throw platform::Exception("A formula cannot round to multiples of 0");
  // 64 bits, because the lowest number divided by -1 overflows 32.
  return static_cast<std::int32_t>(std::int64_t{number} % step);
}

}  // namespace

std::int32_t BatchedIntFormulaByUnaryInt::GetFormulaOutput(std::int32_t number) const {
  const std::int32_t remainder = Remainder(number, BatchSize);
  // With BatchSize 5, 7 leaves 2 and 8 leaves 3. RoundClosest compares 4 and 6 with 5, giving 5
  // and 10. An exact half goes up: 6 with BatchSize 4 gives 8. RoundUp leaves exact multiples as
  // they are.
  return number - remainder + (BatchType->RoundsUp(remainder, BatchSize) ? BatchSize : 0);
}

void BatchedIntFormulaByUnaryInt::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                      Ptr<const platform::Object>) const {
  // BatchSize starts at 0, so this fails until a size is set, while BatchType starts as
  // RoundClosest.
  assert.IsTrue(BatchSize > 0, "BatchSize > 0", nullptr);
  assert.IsNotNull(BatchType, "BatchType is null", nullptr);
}

std::int32_t FloatToIntUnaryFormula::GetFormulaOutput(std::int32_t number) const {
  double value = Formula->GetFormulaOutput(number);
  // The name alone is the field; before :: only types and namespaces are looked up, so there it is
  // the enum.
  if (RoundingType == RoundingType::Ceil) {
    value = std::ceil(value);
  } else if (RoundingType != RoundingType::Floor) {
    // Under the default rounding mode, 2.5 becomes 2 and 3.5 becomes 4. Floor has no branch and
    // goes straight to CutToWhole.
    value = std::nearbyint(value);
  }
  const auto result = CutToWhole<std::int32_t>(value);
  // The order matters: 19.6 with Ceil and an amount of 5 becomes 20 and stays 20, while cutting to
  // 19 first would give 15.
  return RoundingAmount ? result - Remainder(result, *RoundingAmount) : result;
}

void FloatToIntUnaryFormula::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                 Ptr<const platform::Object> source) const {
  assert.AssertIntegrity(Formula, source, false);
  // No amount means no second rounding and is valid; an amount of 0 is not, as Remainder would
  // throw.
  assert.IsTrue(!RoundingAmount || *RoundingAmount > 0, "RoundingAmount == null || RoundingAmount > 0", nullptr);
}

void BatchedIntFormulaByUnaryInt::RoundUp::Describe(platform::Description<RoundUp>& type) {
  type.Named("Varnhold.GameLogic.Logic.Formulas.Int.BatchedIntFormulaByUnaryInt+RoundUp", "Varnhold.GameLogic");
}

void BatchedIntFormulaByUnaryInt::RoundDown::Describe(platform::Description<RoundDown>& type) {
  type.Named("Varnhold.GameLogic.Logic.Formulas.Int.BatchedIntFormulaByUnaryInt+RoundDown", "Varnhold.GameLogic");
}

void BatchedIntFormulaByUnaryInt::RoundClosest::Describe(platform::Description<RoundClosest>& type) {
  type.Named("Varnhold.GameLogic.Logic.Formulas.Int.BatchedIntFormulaByUnaryInt+RoundClosest", "Varnhold.GameLogic");
}

void BatchedIntFormulaByUnaryInt::Describe(platform::Description<BatchedIntFormulaByUnaryInt>& type) {
  type.Named("Varnhold.GameLogic.Logic.Formulas.Int.BatchedIntFormulaByUnaryInt", "Varnhold.GameLogic")
      .Member<&BatchedIntFormulaByUnaryInt::BatchSize>("BatchSize")
      .Member<&BatchedIntFormulaByUnaryInt::BatchType>("BatchType");
}

void FloatToIntUnaryFormula::Describe(platform::Description<FloatToIntUnaryFormula>& type) {
  type.Named("Varnhold.GameLogic.Logic.Formulas.FloatToIntUnaryFormula", "Varnhold.GameLogic")
      .Member<&FloatToIntUnaryFormula::Formula>("Formula")
      .Member<&FloatToIntUnaryFormula::RoundingType>("RoundingType")
      .Member<&FloatToIntUnaryFormula::RoundingAmount>("RoundingAmount");
}

}  // namespace engine
