#include "platform/drawing/turned_surface.h"

#include <cstring>

#include "platform/drawing/channels.h"

namespace platform {
namespace {

// Copies of a surface's members. With the originals, the compiler would have to read them again after each pixel that
// is written.
struct Texture {
  explicit Texture(const Surface& surface)
      : Pixels(surface.Pixels().data()), Width(surface.Width()), Height(surface.Height()) {}

  const std::uint32_t* Pixels;
  std::int64_t Width;
  std::int64_t Height;

  std::uint32_t At(std::int64_t x, std::int64_t y) const {
    return x >= 0 && y >= 0 && x < Width && y < Height ? Pixels[y * Width + x] : 0;
  }
};

// The four pixels around a point.
struct Corners {
  std::uint64_t Above;
  std::uint64_t Below;

  Corners(const Texture& texture, std::int64_t x, std::int64_t y) {
    if (x >= 0 && y >= 0 && x + 1 < texture.Width && y + 1 < texture.Height) {
      const std::uint32_t* const corner = texture.Pixels + y * texture.Width + x;
      std::memcpy(&Above, corner, sizeof Above);
      std::memcpy(&Below, corner + texture.Width, sizeof Below);
    } else {
      Above = Pair(texture.At(x, y), texture.At(x + 1, y));
      Below = Pair(texture.At(x, y + 1), texture.At(x + 1, y + 1));
    }
  }
};

// Mixes the four pixels. `across` and `down` are the distances of the point from the upper left pixel, as multiples of
// 1/256. Here and below, only the first pixel of the pair is used.
Channels Blended(const Corners& corners, std::uint16_t across, std::uint16_t down) {
  const std::uint16_t d = across * down >> 8, c = down - d, b = across - d, a = 256 - across - c;
  const Channels shares = Unpacked(corners.Above) * Channels{a, a, a, a, b, b, b, b} +
                          Unpacked(corners.Below) * Channels{c, c, c, c, d, d, d, d};
  return (shares + __builtin_shufflevector(shares, shares, 4, 5, 6, 7, 0, 1, 2, 3) + 128) >> 8;
}

std::uint32_t Painted(std::uint32_t under, Channels light, bool addsLight) {
  Channels kept = Unpacked(under);
  if (!addsLight) {
    const Channels product = kept * (255 - __builtin_shufflevector(light, light, 3, 3, 3, 3, 3, 3, 3, 3)) + 128;
    kept = (product + (product >> 8)) >> 8;  // equal to a division by 255
  }
  return static_cast<std::uint32_t>(PixelsOf(__builtin_elementwise_add_sat(Packed(light), Packed(kept))));
}

struct Columns {
  int From;
  int To;

  // Removes the columns for which `start + column * slope` is outside of these limits.
  void KeepBetween(float least, float most, float start, float slope) {
    if (slope == 0) return;
    const auto among = [from = static_cast<float>(From), to = static_cast<float>(To)](float column) {
      return static_cast<int>(std::clamp(column, from, to));
    };
    const auto [first, last] = std::minmax({(least - start) / slope, (most - start) / slope});
    From = among(first - 1);
    To = among(last + 2);
  }
};

}  // namespace

void TurnedSurface::PaintOn(Surface& target, const PixelRect& within) const {
  const std::optional<Affine> toSource = ToTarget.Inverse();
  if (!toSource) return;
  const Texture texture(Source);
  const bool addsLight = AddsLight;
  const auto opacity = static_cast<std::uint16_t>(std::clamp(Opacity, 0.0f, 1.0f) * 256);
  constexpr int One = 1 << 16;
  const std::int64_t stepX = std::llround(toSource->XAxis.X * One), stepY = std::llround(toSource->XAxis.Y * One);
  for (int row = within.Top; row < within.Top + within.Height; ++row) {
    // Converts the middle of the target pixel to the middles of the nearest source pixels.
    const Vector2 start = toSource->Apply({0.5f, static_cast<float>(row) + 0.5f}) - Vector2{0.5f, 0.5f};
    Columns columns{within.Left, within.Left + within.Width};
    columns.KeepBetween(-1, static_cast<float>(texture.Width), start.X, toSource->XAxis.X);
    columns.KeepBetween(-1, static_cast<float>(texture.Height), start.Y, toSource->XAxis.Y);

    std::int64_t x = std::llround(start.X * One) + columns.From * stepX;
    std::int64_t y = std::llround(start.Y * One) + columns.From * stepY;
    std::uint32_t* const pixels = target.Pixels().data() + std::ptrdiff_t{row} * target.Width();
    for (int column = columns.From; column < columns.To; ++column, x += stepX, y += stepY) {
      const Corners corners(texture, x >> 16, y >> 16);
      if ((corners.Above | corners.Below) == 0) continue;
      const Channels light = Blended(corners, x >> 8 & 255, y >> 8 & 255);
      pixels[column] = Painted(pixels[column], (light * opacity + 128) >> 8, addsLight);
    }
  }
}

}  // namespace platform
