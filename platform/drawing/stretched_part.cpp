#include "platform/drawing/stretched_part.h"

#include <tbb/parallel_for.h>
#include <tbb/task_arena.h>

#include <algorithm>
#include <cstring>
#include <vector>

#include "platform/drawing/channels.h"

namespace platform {
namespace {

// The sources of one pixel or row: the index of the first one, and the share of the next one as a multiple of 1/256.
struct Mixture {
  int First;
  int Second;
  std::uint16_t Share;
};

std::vector<Mixture> MixturesFor(int from, int to) {
  std::vector<Mixture> mixtures;
  mixtures.reserve(to);
  for (int index = 0; index < to; ++index) {
    // Converts the middle of the target pixel to the middles of the nearest source pixels.
    const double at = std::clamp((index + 0.5) * from / to - 0.5, 0.0, from - 1.0);
    const int first = static_cast<int>(at);
    mixtures.push_back({first, std::min(first + 1, from - 1), static_cast<std::uint16_t>((at - first) * 256)});
  }
  return mixtures;
}

// Mixes one pixel or two pixels at once.
std::uint64_t Mixed(std::uint64_t first, std::uint64_t second, std::uint16_t share) {
  const auto rest = static_cast<std::uint16_t>(256 - share);
  return PixelsOf(Packed((Unpacked(first) * rest + Unpacked(second) * share + 128) >> 8));
}

void MixRows(const std::uint32_t* first, const std::uint32_t* second, std::uint16_t share,
             std::span<std::uint32_t> to) {
  if (share == 0 || first == second) {
    std::copy_n(first, to.size(), to.begin());
    return;
  }
  std::size_t index = 0;
  for (; index + 1 < to.size(); index += 2) {
    const std::uint64_t mixed =
        Mixed(Pair(first[index], first[index + 1]), Pair(second[index], second[index + 1]), share);
    std::memcpy(&to[index], &mixed, sizeof mixed);
  }
  if (index < to.size()) to[index] = static_cast<std::uint32_t>(Mixed(first[index], second[index], share));
}

// A row of the source in its new width. Several rows of the target use it.
struct WideRow {
  int Number = -1;
  std::vector<std::uint32_t> Pixels = {};
};

}  // namespace

void StretchPart(const Surface& source, const PixelRect& from, Surface& target, const PixelRect& to) {
  if (from.Width <= 0 || from.Height <= 0 || to.Width <= 0 || to.Height <= 0) return;
  const std::vector<Mixture> columns = MixturesFor(from.Width, to.Width), rows = MixturesFor(from.Height, to.Height);

  const auto widen = [&](WideRow& row, int number) {
    row.Number = number;
    row.Pixels.resize(to.Width);
    const std::uint32_t* const pixels = source.Pixels().data() + (from.Top + number) * source.Width() + from.Left;
    if (from.Width == to.Width) {
      std::copy_n(pixels, to.Width, row.Pixels.begin());
      return;
    }
    std::ranges::transform(columns, row.Pixels.begin(), [pixels](const Mixture& column) {
      const std::uint32_t first = pixels[column.First], second = pixels[column.Second];
      return first == second ? first : static_cast<std::uint32_t>(Mixed(first, second, column.Share));
    });
  };

  const auto fill = [&](const tbb::blocked_range<int>& lines) {
    WideRow above, below;
    for (int index = lines.begin(); index < lines.end(); ++index) {
      const Mixture& row = rows[index];
      if (above.Number != row.First) {
        std::swap(above, below);
        if (above.Number != row.First) widen(above, row.First);
      }
      if (below.Number != row.Second) widen(below, row.Second);
      const std::span<std::uint32_t> line =
          target.Pixels().subspan((to.Top + index) * target.Width() + to.Left, to.Width);
      MixRows(above.Pixels.data(), below.Pixels.data(), row.Share, line);
    }
  };
  constexpr int LinesForACore = 64;
  // Isolated, because the caller may hold a lock. While this thread waits, it must not start other tasks that may need
  // the same lock.
  tbb::this_task_arena::isolate([&] { tbb::parallel_for(tbb::blocked_range(0, to.Height, LinesForACore), fill); });
}

}  // namespace platform
