/*
 * Keeps a running sum over a ring buffer, so reading the average doesn't need a loop over the
 * values. A new size, a reset and a failed check of the fields all replace the whole object, which
 * keeps buffer, index, count and sum consistent.
 */
#include "engine/foundations/sliding_window_average.h"

#include "platform/core/description.h"
#include "platform/core/exception.h"

namespace engine {

namespace {

// Returns the size, so that the constructor can check it before it allocates the buffer.
std::int32_t CheckWindowSize(std::int32_t windowSize, const char* parameter) {
  if (windowSize < 1) throw platform::ArgumentException("Window size must be greater than 0.", parameter);
  return windowSize;
}

}  // namespace

SlidingWindowAverage::SlidingWindowAverage(std::int32_t windowSize)
    : _windowSize(CheckWindowSize(windowSize, "windowSize")), _values(_windowSize) {}

void SlidingWindowAverage::SetWindowSize(std::int32_t windowSize) {
  if (CheckWindowSize(windowSize, "value") != _windowSize) *this = SlidingWindowAverage(windowSize);
}

void SlidingWindowAverage::AddValue(std::int64_t value) {
  _count = std::min(_count + 1, _windowSize);
  // The place holds the oldest value, or 0 if it is unused, so it can be subtracted in both cases.
  // With a window of 3 that holds 4, 5 and 6, adding 10 changes the sum from 15 to 21, and the
  // average becomes 7.
  _sum += value - _values[_index];
  _values[_index] = value;
  _index = (_index + 1) % _windowSize;
}

std::optional<std::int64_t> SlidingWindowAverage::GetAverage() const {
  if (!HasEnoughSamples()) return std::nullopt;
  return _sum / _windowSize;
}

void SlidingWindowAverage::Reset() { *this = SlidingWindowAverage(_windowSize); }

void SlidingWindowAverage::ResetUnlessSound() {
  const auto size = static_cast<std::int64_t>(_values.size());
  // AddValue uses _index as a subscript and _windowSize as a divisor, so both must fit the buffer.
  if (size > 0 && size == _windowSize && _index >= 0 && _index < size && _count >= 0 && _count <= size) return;
  // The window size is not restored, because the code that adds values sets it first.
  *this = SlidingWindowAverage();
}

void SlidingWindowAverage::Describe(platform::Description<SlidingWindowAverage>& type) {
  type.Named("Varnhold.Core.Utils.SlidingWindowAverage", "Varnhold.Core.Utils")
      .Member<&SlidingWindowAverage::_windowSize>("_windowSize")
      .ReplacedMember<&SlidingWindowAverage::_values>("_values")
      .Member<&SlidingWindowAverage::_index>("_index")
      .Member<&SlidingWindowAverage::_count>("_count")
      .Member<&SlidingWindowAverage::_sum>("_sum")
      .CompletedBy<&SlidingWindowAverage::ResetUnlessSound>();
}

}  // namespace engine
