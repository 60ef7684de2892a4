// Formulas that grow from a base value up to a cap. A result below zero is treated as an overflow, and gives the cap.
#pragma once

#include "engine/contracts/formulas.h"
#include "platform/core/described.h"

namespace engine {

template <class T>
class CappedFormula : public IUnaryIntFormula<T> {
 public:
  T BaseValue = 0;  // the result for 0
  T MaxValue = 0;
  // Only for whole numbers. From 1 on, results are rounded down to a multiple of this number, but never below it or the
  // base value.
  std::int32_t Rounding = 0;

  T GetFormulaOutput(std::int32_t number) const final;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<CappedFormula>& type);

 private:
  virtual T CalculateInternal(std::int32_t level) const = 0;
};

template <class T>
class LinearFormula final : public CappedFormula<T> {
 public:
  T IncreasePerLevel = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<LinearFormula>& type);

 private:
  T CalculateInternal(std::int32_t level) const override;
};

template <class T>
class ExponentialFormula final : public CappedFormula<T> {
 public:
  float ExponentiationBase = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ExponentialFormula>& type);

 private:
  T CalculateInternal(std::int32_t level) const override;
};

using LinearIntFormulaByUnaryInt = LinearFormula<std::int32_t>;
using LinearLongFormulaByUnaryInt = LinearFormula<std::int64_t>;
using LinearFloatFormulaByUnaryInt = LinearFormula<float>;
using ExponentialIntFormulaByUnaryInt = ExponentialFormula<std::int32_t>;
using ExponentialLongFormulaByUnaryInt = ExponentialFormula<std::int64_t>;
using ExponentialFloatFormulaByUnaryInt = ExponentialFormula<float>;

}  // namespace engine
