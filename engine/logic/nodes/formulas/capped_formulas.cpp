/*
 * Computes a number from a level by linear or exponential growth, then limits it. The base class
 * holds the public entry point, which calls the derived class for the raw value and applies the
 * cap and the rounding itself, so a derived class only supplies growth. Validation and description
 * are layered the same way, with the shared fields handled by the base class.
 */
#include "engine/logic/nodes/formulas/capped_formulas.h"

#include <algorithm>
#include <cmath>

#include "engine/foundations/math_utils.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

namespace {

// For example, "Linear" with std::int64_t gives a name ending in LinearLongFormulaByUnaryInt, like
// the alias in the header. A type other than float and std::int64_t gets "Int".
template <class T>
std::string SavedName(std::string_view growth) {
  const char* const result = std::same_as<T, float> ? "Float" : std::same_as<T, std::int64_t> ? "Long" : "Int";
  return "Varnhold.GameLogic.Logic.Formulas." + std::string(growth) + result + "FormulaByUnaryInt";
}

}  // namespace

template <class T>
T CappedFormula<T>::GetFormulaOutput(std::int32_t number) const {
  const T calculated = CalculateInternal(number);
  // The sign is tested before the cap, because std::min alone would let a negative result through.
  const T value = calculated < 0 ? MaxValue : std::min(calculated, MaxValue);
  if constexpr (std::integral<T>) {
    // Rounding comes after the cap, so a cap of 90 with Rounding 25 gives at most 75. With
    // BaseValue 10, a value of 45 becomes 25, and a value of 20 becomes 0 and is then raised to
    // 25. The explicit T is needed because Rounding stays 32 bits wide when T is 64.
    if (Rounding >= 1) return std::max<T>({value - value % Rounding, Rounding, BaseValue});
  }
  return value;
}

template <class T>
T LinearFormula<T>::CalculateInternal(std::int32_t level) const {
  return this->BaseValue + IncreasePerLevel * static_cast<T>(level);
}

template <class T>
T ExponentialFormula<T>::CalculateInternal(std::int32_t level) const {
  const double power = std::pow(double{ExponentiationBase}, level);
  if constexpr (std::integral<T>) {
    // Cuts once, after the multiplication. With base 1.5, BaseValue 10 and level 3, 3.375 * 10 =
    // 33.75 is passed on; cutting the power first would leave only 3 * 10 = 30.
    return CutToWhole<T>(power * static_cast<double>(this->BaseValue));
  } else {
    return static_cast<float>(power) * this->BaseValue;
  }
}

// Whole numbers may start at 0, but floats must be above it.
template <class T>
void CappedFormula<T>::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const platform::Object>) const {
  if constexpr (std::integral<T>) {
    assert.IsTrue(BaseValue >= 0, "BaseValue >= 0", nullptr);
    assert.IsTrue(MaxValue >= 0, "MaxValue >= 0", nullptr);
  } else {
    assert.IsTrue(BaseValue > 0, "BaseValue > 0", nullptr);
    assert.IsTrue(MaxValue > 0, "MaxValue > 0", nullptr);
  }
  assert.IsTrue(MaxValue >= BaseValue, "MaxValue >= BaseValue", nullptr);
}

template <class T>
void LinearFormula<T>::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                           Ptr<const platform::Object> source) const {
  CappedFormula<T>::AssertSetupValidity(assert, container, source);
  // With no decrease per level, a BaseValue of at least 0 cannot fall below zero through growth at
  // levels from 0 up.
  assert.IsTrue(IncreasePerLevel >= 0, "IncreasePerLevel >= 0", nullptr);
}

template <class T>
void ExponentialFormula<T>::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                Ptr<const platform::Object> source) const {
  CappedFormula<T>::AssertSetupValidity(assert, container, source);
  // A base between 0 and 1 is allowed and makes the result shrink: 0.5 with BaseValue 8 gives 2 at
  // level 2, unless Rounding keeps it at BaseValue or above.
  assert.IsTrue(ExponentiationBase > 0, "ExponentiationBase > 0", nullptr);
}

// Gives no name, since the derived classes do that and take in these members through Base.
template <class T>
void CappedFormula<T>::Describe(platform::Description<CappedFormula>& type) {
  type.template Member<&CappedFormula::BaseValue>("BaseValue").template Member<&CappedFormula::MaxValue>("MaxValue");
  if constexpr (std::integral<T>) type.template Member<&CappedFormula::Rounding>("Rounding");
}

template <class T>
void LinearFormula<T>::Describe(platform::Description<LinearFormula>& type) {
  type.Named(SavedName<T>("Linear"), "Varnhold.GameLogic")
      .template Base<CappedFormula<T>>()
      .template Member<&LinearFormula::IncreasePerLevel>("IncreasePerLevel");
}

template <class T>
void ExponentialFormula<T>::Describe(platform::Description<ExponentialFormula>& type) {
  type.Named(SavedName<T>("Exponential"), "Varnhold.GameLogic")
      .template Base<CappedFormula<T>>()
      .template Member<&ExponentialFormula::ExponentiationBase>("ExponentiationBase");
}

// The method bodies are in this .cpp, so other sources can link only against the types
// instantiated here. A new number type needs its own lines below and a case in SavedName.
template class CappedFormula<std::int32_t>;
template class CappedFormula<std::int64_t>;
template class CappedFormula<float>;
template class LinearFormula<std::int32_t>;
template class LinearFormula<std::int64_t>;
template class LinearFormula<float>;
template class ExponentialFormula<std::int32_t>;
template class ExponentialFormula<std::int64_t>;
template class ExponentialFormula<float>;

}  // namespace engine
