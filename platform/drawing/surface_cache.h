#pragma once

#include <cstddef>
#include <cstdint>
#include <unordered_map>

#include "platform/core/weak.h"
#include "platform/drawing/surface.h"

namespace platform {

// Stores surfaces by a hash of what they were made from. If they need more memory than the budget, surfaces that are
// not in use are removed, starting with the one that was not requested for the longest time.
class SurfaceCache {
 public:
  explicit SurfaceCache(std::size_t budget) : _budget(budget) {}

  // Returns nothing if the surface is not stored.
  Ref<const Surface> Find(std::uint64_t key);
  Ref<const Surface> Keep(std::uint64_t key, Ref<const Surface> surface);

 private:
  // Other code holds surfaces through this object and not directly. So the cache can see which surfaces are in use.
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
