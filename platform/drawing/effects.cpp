#include "platform/drawing/effects.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <vector>

#include "platform/core/description.h"

namespace platform {
namespace {

constexpr float RimShare = 0.035f;  // of a surface's shorter side

std::uint32_t AlphaOf(std::uint32_t pixel) { return pixel >> 24; }

// All four channels times share / 255, two at a time.
std::uint32_t Faded(std::uint32_t pixel, std::uint32_t share) {
  const auto pair = [share](std::uint32_t channels) {
    const std::uint32_t product = (channels & 0xFF00FF) * share + 0x800080;
    return (product + (product >> 8 & 0xFF00FF)) >> 8 & 0xFF00FF;
  };
  return pair(pixel) | pair(pixel >> 8) << 8;
}

std::uint32_t PixelOf(Color color) {
  const std::uint32_t rgba = color.ToRgba();
  return Faded(0xFF000000 | rgba >> 8, rgba & 0xFF);
}

void PutUnder(std::uint32_t& pixel, std::uint32_t color, std::uint32_t coverage) {
  if (coverage != 0) pixel += Faded(Faded(color, coverage), 255 - AlphaOf(pixel));
}

// Each row gives one of red, green and blue, in 256ths.
using ChannelMix = std::array<std::array<int, 3>, 3>;

ChannelMix MixOf(const Tint& tint) {
  constexpr std::array Lightness{0.299f, 0.587f, 0.114f};
  const std::array factors{tint.Multiply.R, tint.Multiply.G, tint.Multiply.B};
  // A hue shift is a turn about the grey diagonal of the colour cube.
  const float angle = tint.HueShift * 2 * std::numbers::pi_v<float>;
  const float even = (1 - std::cos(angle)) / 3;
  const float odd = std::sin(angle) * std::numbers::inv_sqrt3_v<float>;
  const std::array turn{even + std::cos(angle), even - odd, even + odd};
  ChannelMix mix;
  for (int to = 0; to < 3; ++to) {
    for (int from = 0; from < 3; ++from) {
      const float weight = std::lerp(Lightness[from], turn[(from - to + 3) % 3], tint.Saturation) * factors[to];
      mix[to][from] = static_cast<int>(std::lround(weight * 256));
    }
  }
  return mix;
}

// One pass of a moving average along each line; it writes lines as columns, so two passes blur both ways.
void BlurAndTranspose(std::span<const std::uint32_t> from, std::span<std::uint32_t> to, int length, int radius) {
  const int lines = static_cast<int>(from.size()) / length;
  const std::uint32_t reciprocal = (1 << 16) / (2 * radius + 1) + 1;
  for (int line = 0; line < lines; ++line) {
    // Sixteen bits for each channel: blue, red, green, alpha.
    const auto at = [&](int index) {
      const std::uint64_t pixel = from[line * length + std::clamp(index, 0, length - 1)];
      return (pixel | pixel << 24) & 0x00FF00FF00FF00FF;
    };
    std::uint64_t sums = 0;
    for (int index = -radius; index <= radius; ++index) sums += at(index);
    for (int index = 0; index < length; ++index) {
      const auto mean = [&](int shift) {
        return static_cast<std::uint32_t>(sums >> shift & 0xFFFF) * reciprocal >> 16;
      };
      to[index * lines + line] = mean(0) | mean(32) << 8 | mean(16) << 16 | mean(48) << 24;
      sums += at(index + radius + 1) - at(index - radius);
    }
  }
}

void Blur(Surface& surface, int sideways, int upright) {
  constexpr int WidestRadius = 120;  // beyond it the sums outgrow their sixteen bits
  std::vector<std::uint32_t> transposed(surface.Pixels().size());
  for (int pass = 0; pass < 3; ++pass) {
    BlurAndTranspose(surface.Pixels(), transposed, surface.Width(), std::clamp(sideways, 0, WidestRadius));
    BlurAndTranspose(transposed, surface.Pixels(), surface.Height(), std::clamp(upright, 0, WidestRadius));
  }
}

}  // namespace

void Tint::Describe(Description<Tint>& type) {
  type.Members<&Tint::HueShift, &Tint::Saturation, &Tint::Multiply, &Tint::Wash, &Tint::Outline, &Tint::Smear>();
}

Ref<Surface> Tinted(const Surface& source, const Tint& tint) {
  auto tinted = Make<Surface>(source.Width(), source.Height());
  const ChannelMix mix = MixOf(tint);
  std::ranges::transform(source.Pixels(), tinted->Pixels().begin(), [&mix](std::uint32_t pixel) {
    const int alpha = pixel >> 24, red = pixel >> 16 & 0xFF, green = pixel >> 8 & 0xFF, blue = pixel & 0xFF;
    std::uint32_t mixed = alpha;
    for (const auto& row : mix) {
      mixed = mixed << 8 | std::clamp((row[0] * red + row[1] * green + row[2] * blue + 128) >> 8, 0, alpha);
    }
    return mixed;
  });
  if (tint.Wash.A > 0) AddWash(*tinted, tint.Wash);
  if (tint.Outline.A > 0) AddOutline(*tinted, RimShare * std::min(source.Width(), source.Height()), tint.Outline);
  if (tint.Smear > 0) Blur(*tinted, 0, static_cast<int>(tint.Smear * static_cast<float>(source.Height()) / 3));
  if (source.IsOpaque()) tinted->FindOutIfOpaque();
  return tinted;
}

void AddOutline(Surface& surface, float radius, Color color) {
  const int width = surface.Width(), height = surface.Height();
  const std::span<std::uint32_t> pixels = surface.Pixels();
  const auto alphaAt = [&](int x, int y) -> int {
    return x < 0 || y < 0 || x >= width || y >= height ? 0 : AlphaOf(pixels[y * width + x]);
  };

  // How much of each pixel near by a disc covers, in 255ths and not yet clamped.
  const int reach = static_cast<int>(radius) + 2;
  std::vector<int> disc;
  for (int y = -reach; y <= reach; ++y) {
    for (int x = -reach; x <= reach; ++x) disc.push_back(static_cast<int>((radius - std::hypot(x, y)) * 255));
  }

  // Only the silhouette's edge needs discs. How full an edge pixel is says where in it the edge runs.
  constexpr int Half = 128;
  std::vector<std::uint8_t> coverage(pixels.size());
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      const int alpha = alphaAt(x, y);
      if (alpha < Half) continue;
      coverage[y * width + x] = 255;
      const int outside = std::min({alphaAt(x - 1, y), alphaAt(x + 1, y), alphaAt(x, y - 1), alphaAt(x, y + 1)});
      if (outside >= Half) continue;
      for (int row = std::max(y - reach, 0); row <= std::min(y + reach, height - 1); ++row) {
        for (int column = std::max(x - reach, 0); column <= std::min(x + reach, width - 1); ++column) {
          const int covered = disc[(row - y + reach) * (2 * reach + 1) + column - x + reach] + alpha + outside;
          std::uint8_t& most = coverage[row * width + column];
          most = static_cast<std::uint8_t>(std::clamp<int>(covered, most, 255));
        }
      }
    }
  }
  const std::uint32_t ink = PixelOf(color);
  for (std::size_t index = 0; index < pixels.size(); ++index) PutUnder(pixels[index], ink, coverage[index]);
}

void AddShadow(Surface& surface, int drop, Color color) {
  const std::span<std::uint32_t> pixels = surface.Pixels();
  const std::uint32_t shade = PixelOf(color);
  const int distance = drop * surface.Width();
  // From the bottom up, so that no shadow casts another.
  for (int index = static_cast<int>(pixels.size()) - 1; index >= distance; --index) {
    PutUnder(pixels[index], shade, AlphaOf(pixels[index - distance]));
  }
}

void AddWash(Surface& surface, Color color) {
  const std::uint32_t wash = PixelOf(color);
  for (std::uint32_t& pixel : surface.Pixels()) {
    if (pixel != 0) pixel = Faded(pixel, 255 - AlphaOf(wash)) + Faded(wash, AlphaOf(pixel));
  }
}

void Blur(Surface& surface, int radius) { Blur(surface, radius, radius); }

}  // namespace platform
