// Formulas that are constant, or that change from one range of inputs to the next.
#pragma once

#include <vector>

#include "engine/contracts/formulas.h"
#include "platform/core/described.h"

namespace engine {

template <class T>
class ConstFormula final : public IUnaryIntFormula<T> {
 public:
  explicit ConstFormula(std::int32_t value = 0) : Value(value) {}

  std::int32_t Value;

  T GetFormulaOutput(std::int32_t) const override { return Value; }

  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  static void Describe(platform::Description<ConstFormula>& type);
};

using ConstIntFormulaByUnaryInt = ConstFormula<std::int32_t>;
using ConstLongFormulaByUnaryInt = ConstFormula<std::int64_t>;

// Each segment's formula gets the distance from the segment's start. Inputs below all segments go unchanged to the
// lowest one.
template <class T>
class SegmentedFormula final : public IUnaryIntFormula<T> {
 public:
  struct Segment {
    std::int32_t StartOfSegment = 0;
    platform::Ref<const IUnaryIntFormula<std::int32_t>> Formula;

    static void Describe(platform::Description<Segment>& type);
  };

  std::vector<Segment> Segments;  // in any order

  T GetFormulaOutput(std::int32_t number) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<SegmentedFormula>& type);
};

using SegmentedFormulaByUnaryInt = SegmentedFormula<std::int32_t>;
using SegmentedLongFormulaByUnaryInt = SegmentedFormula<std::int64_t>;

}  // namespace engine
