#include "platform/drawing/surface_cache.h"

#include <algorithm>
#include <vector>

namespace platform {

Ref<const Surface> SurfaceCache::Find(std::uint64_t key) {
  const auto kept = _surfaces.find(key);
  return kept == _surfaces.end() ? nullptr : Lend(kept->second);
}

Ref<const Surface> SurfaceCache::Keep(std::uint64_t key, Ref<const Surface> surface) {
  _bytes += surface->Pixels().size_bytes();
  const Ref<const Surface> lent = Lend(_surfaces.emplace(key, Kept{std::move(surface)}).first->second);
  if (_bytes > _budget) DropOldest();
  return lent;
}

Ref<const Surface> SurfaceCache::Lend(Kept& kept) {
  kept.LastUse = ++_uses;
  if (kept.LatestLoan && kept.LatestLoan->Body) return {kept.LatestLoan->Body, kept.Pixels.Get()};
  const auto loan = Make<Loan>(kept.Pixels);
  kept.LatestLoan = loan->GetLife();
  return {loan.Get(), kept.Pixels.Get()};
}

// Removes surfaces until an eighth of the budget is free, so that this is rarely needed. If more was removed, pages
// that are opened in turns would often have to be drawn again.
void SurfaceCache::DropOldest() {
  std::vector<std::pair<std::uint64_t, std::uint64_t>> byAge;
  for (auto& [key, kept] : _surfaces) {
    if (kept.LatestLoan->Body)
      kept.LastUse = _uses;
    else
      byAge.emplace_back(kept.LastUse, key);
  }
  std::ranges::sort(byAge);
  for (const auto& [lastUse, key] : byAge) {
    if (_bytes <= _budget - _budget / 8) break;
    _bytes -= _surfaces.extract(key).mapped().Pixels->Pixels().size_bytes();
  }
}

}  // namespace platform
