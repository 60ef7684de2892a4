// While this lasts, Guid::New follows from the seed, so that a robot's game can be played again. One at a time; threads
// share the sequence, in the order in which they ask.
#pragma once

#include <cstdint>

namespace platform {

class SeededGuids {
 public:
  explicit SeededGuids(std::uint64_t seed);
  SeededGuids(const SeededGuids&) = delete;
  ~SeededGuids();
};

}  // namespace platform
