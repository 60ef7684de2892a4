#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "platform/core/described.h"

namespace engine {

// The average of the last values. It is only available when there are enough of them.
class SlidingWindowAverage {
 public:
  // Throws ArgumentException if the size is below 1.
  explicit SlidingWindowAverage(std::int32_t windowSize = 1);

  std::int32_t WindowSize() const { return _windowSize; }
  // Removes all values if the size changes.
  void SetWindowSize(std::int32_t windowSize);
  std::int32_t Count() const { return _count; }
  bool HasEnoughSamples() const { return _count >= _windowSize; }

  void AddValue(std::int64_t value);
  // The average, cut to a whole number towards zero.
  std::optional<std::int64_t> GetAverage() const;
  void Reset();

  static void Describe(platform::Description<SlidingWindowAverage>& type);

 private:
  void ResetUnlessSound();

  std::int32_t _windowSize;
  std::vector<std::int64_t> _values;  // a ring buffer; places without a value contain 0
  std::int32_t _index = 0;            // the place for the next value
  std::int32_t _count = 0;
  std::int64_t _sum = 0;
};

}  // namespace engine
