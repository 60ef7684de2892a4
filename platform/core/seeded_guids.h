// As long as this object exists, Guid::New depends only on the seed, so that a robot's game can be repeated. There can
// be only one at a time. All threads share the sequence.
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
