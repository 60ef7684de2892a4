#pragma once

#include <cstddef>
#include <cstdint>
#include <unordered_map>

#include "platform/core/weak.h"
#include "platform/drawing/surface.h"

namespace platform {

// Surfaces by what they were made of. Once they take more than the budget, those that nobody holds are let go, longest
// unasked first.
class SurfaceCache {
 public:
  explicit SurfaceCache(std::size_t budget) : _budget(budget) {}

  // Absent where it isn't kept.
  Ref<const Surface> Find(std::uint64_t key);
  Ref<const Surface> Keep(std::uint64_t key, Ref<const Surface> surface);

 private:
  // Everybody but the cache holds a surface by its loan, so that they can be told apart.
  struct Loan final : Mortal {
    explicit Loan(Ref<const Surface> pixels) : Pixels(std::move(pixels)) {}
    Ref<const Surface> Pixels;
  };
  struct Kept {
    Ref<const Surface> Pixels;
    Ref<const Life> LatestLoan = {};
    std::uint64_t LastUse = 0;
  };

  Ref<const Surface> Lend(Kept& kept);
  void DropOldest();

  std::unordered_map<std::uint64_t, Kept> _surfaces;
  std::size_t _budget;
  std::size_t _bytes = 0;
  std::uint64_t _uses = 0;
};

}  // namespace platform
