/*
 * Picks a formula by the range the input falls in and passes the input on to it. The lookup scans
 * the whole list, so the segments need no sorting. Constant formulas have their logic in the
 * header and only their descriptions here.
 */
#include "engine/logic/nodes/formulas/piecewise_formulas.h"

#include "platform/core/description.h"
#include "platform/core/exception.h"

namespace engine {

using platform::Ptr;

namespace {

// The two names do not follow one pattern: the 64-bit one has an extra "Long." in its path.
template <class T>
constexpr const char* SegmentedName =
    std::same_as<T, std::int64_t> ? "Varnhold.GameLogic.Logic.Formulas.Long.SegmentedLongFormulaByUnaryInt"
                                  : "Varnhold.GameLogic.Logic.Formulas.SegmentedFormulaByUnaryInt";

}  // namespace

// With segments starting at 0, 10 and 20, input 14 goes to the one at 10 as 4. Input -3 is below
// them all and goes to the one at 0 still as -3. Segment formulas return 32 bits, which are
// widened when T is 64 bits.
template <class T>
T SegmentedFormula<T>::GetFormulaOutput(std::int32_t number) const {
  Ptr<const Segment> reached;
  Ptr<const Segment> lowest;
  for (const Segment& segment : Segments) {
    const std::int32_t start = segment.StartOfSegment;
    // Keeps the highest start that is not above the input. When two segments share a start, the
    // first in the list wins.
    if (start <= number && (!reached || start > reached->StartOfSegment)) reached = segment;
    // Here the last of several equal starts wins, because of the <=.
    if (!lowest || start <= lowest->StartOfSegment) lowest = segment;
  }
  if (reached) return reached->Formula->GetFormulaOutput(number - reached->StartOfSegment);
  // Reached only when the list is empty, as one segment is enough to set lowest.
  if (!lowest) throw platform::Exception("The formula has no segments");
  return lowest->Formula->GetFormulaOutput(number);
}

template <class T>
void SegmentedFormula<T>::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                              Ptr<const platform::Object> source) const {
  assert.IsNotNullOrEmpty(Segments, "Cannot be null", nullptr);
  for (const Segment& segment : Segments) assert.AssertIntegrity(segment.Formula, source, false);
}

// Segment is nested in the template, so each number type has its own Segment class, and each needs
// its own name.
template <class T>
void SegmentedFormula<T>::Segment::Describe(platform::Description<Segment>& type) {
  type.Named(std::string(SegmentedName<T>) + "+Segment", "Varnhold.GameLogic")
      .template Member<&Segment::StartOfSegment>("StartOfSegment")
      .template Member<&Segment::Formula>("Formula");
}

template <class T>
void SegmentedFormula<T>::Describe(platform::Description<SegmentedFormula>& type) {
  type.Named(SegmentedName<T>, "Varnhold.GameLogic").template Member<&SegmentedFormula::Segments>("Segments");
}

template class SegmentedFormula<std::int32_t>;
template class SegmentedFormula<std::int64_t>;

// Describe has no general body, so a ConstFormula of another number type needs its own
// specialization to link.
template <>
void ConstIntFormulaByUnaryInt::Describe(platform::Description<ConstIntFormulaByUnaryInt>& type) {
  type.Named("Varnhold.GameLogic.Logic.Formulas.Int.ConstIntFormulaByUnaryInt", "Varnhold.GameLogic")
      .Member<&ConstIntFormulaByUnaryInt::Value>("Value");
}

template <>
void ConstLongFormulaByUnaryInt::Describe(platform::Description<ConstLongFormulaByUnaryInt>& type) {
  type.Named("Varnhold.GameLogic.Logic.Formulas.Long.ConstLongFormulaByUnaryInt", "Varnhold.GameLogic")
      .Member<&ConstLongFormulaByUnaryInt::Value>("Value");
}

}  // namespace engine
