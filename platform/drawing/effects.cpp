#include "platform/drawing/effects.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <vector>

#include "platform/core/description.h"

namespace platform {
namespace {

constexpr float RimShare = 0.037f;   // a share of the surface's shorter side, like the next value
constexpr float EdgeShare = 0.011f;  // the dark edge of a rim, without which gold could not be seen on light parchment
constexpr Color EdgeOfRim{0.55f, 0.3f, 0.15f, 0.9f};

std::uint32_t AlphaOf(std::uint32_t pixel) { return pixel >> 24; }

// Multiplies all four channels by share / 255, two at a time.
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

// Each row contains the shares for one of red, green and blue, as multiples of 1/256.
using ChannelMix = std::array<std::array<int, 3>, 3>;

ChannelMix MixOf(const Tint& tint) {
  constexpr std::array Lightness{0.299f, 0.587f, 0.114f};
  const std::array factors{tint.Multiply.R, tint.Multiply.G, tint.Multiply.B};
  // A change of hue is a rotation around the grey diagonal of the colour cube.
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

// Calculates a moving average along each column, for all channels at once.
void AverageUpright(std::span<const std::uint32_t> from, std::span<std::uint32_t> to, int width, int radius) {
  const int height = static_cast<int>(from.size()) / width, rowLength = 4 * width;
  const auto row = [&](int index) {
    return reinterpret_cast<const std::uint8_t*>(&from[std::clamp(index, 0, height - 1) * width]);
  };
  const std::uint32_t reciprocal = (1 << 16) / (2 * radius + 1) + 1;
  std::vector<std::uint16_t> sums(rowLength);
  for (int index = -radius; index <= radius; ++index) {
    const std::uint8_t* const added = row(index);
    for (int at = 0; at < rowLength; ++at) sums[at] += added[at];
  }
  for (int index = 0; index < height; ++index) {
    auto* const means = reinterpret_cast<std::uint8_t*>(&to[index * width]);
    const std::uint8_t *const entering = row(index + radius + 1), *const leaving = row(index - radius);
    for (int at = 0; at < rowLength; ++at) {
      means[at] = static_cast<std::uint8_t>(sums[at] * reciprocal >> 16);
      sums[at] += entering[at] - leaving[at];
    }
  }
}

// Three moving averages give almost the same result as a Gaussian blur.
void BlurUpright(std::vector<std::uint32_t>& pixels, int width, int radius) {
  constexpr int WidestRadius = 120;  // for a larger radius, the sums don't fit into 16 bits
  if (radius <= 0) return;
  std::vector<std::uint32_t> blurred(pixels.size());
  for (int pass = 0; pass < 3; ++pass) {
    AverageUpright(pixels, blurred, width, std::min(radius, WidestRadius));
    std::swap(pixels, blurred);
  }
}

std::vector<std::uint32_t> Transposed(const std::vector<std::uint32_t>& pixels, int width) {
  const std::size_t height = pixels.size() / width;
  std::vector<std::uint32_t> transposed;
  transposed.reserve(pixels.size());
  for (int column = 0; column < width; ++column) {
    for (std::size_t row = 0; row < height; ++row) transposed.push_back(pixels[row * width + column]);
  }
  return transposed;
}

void Blur(Surface& surface, int sideways, int upright) {
  std::vector<std::uint32_t> pixels(surface.Pixels().begin(), surface.Pixels().end());
  BlurUpright(pixels, surface.Width(), upright);
  if (sideways > 0) {
    pixels = Transposed(pixels, surface.Width());
    BlurUpright(pixels, surface.Height(), sideways);
    pixels = Transposed(pixels, surface.Height());
  }
  std::ranges::copy(pixels, surface.Pixels().begin());
}

}  // namespace

void Tint::Describe(Description<Tint>& type) {
  type.Members<&Tint::HueShift, &Tint::Saturation, &Tint::Multiply, &Tint::Wash, &Tint::Outline, &Tint::Smear>();
}

Ref<Surface> Tinted(const Surface& source, const Tint& tint) {
  auto tinted = Make<Surface>(source.Width(), source.Height());
  const ChannelMix mix = MixOf(tint);
  const auto mixed = [&mix](std::uint32_t pixel) {
    const int alpha = pixel >> 24, red = pixel >> 16 & 0xFF, green = pixel >> 8 & 0xFF, blue = pixel & 0xFF;
    std::uint32_t result = alpha;
    for (const auto& row : mix) {
      result = result << 8 | std::clamp((row[0] * red + row[1] * green + row[2] * blue + 128) >> 8, 0, alpha);
    }
    return result;
  };
  if (mix == MixOf({})) {
    std::ranges::copy(source.Pixels(), tinted->Pixels().begin());
  } else {
    std::ranges::transform(source.Pixels(), tinted->Pixels().begin(), mixed);
  }
  if (tint.Wash.A > 0) AddWash(*tinted, tint.Wash);
  if (tint.Outline.A > 0) {
    const auto side = static_cast<float>(std::min(source.Width(), source.Height()));
    AddOutline(*tinted, RimShare * side, tint.Outline);
    AddOutline(*tinted, EdgeShare * side, tint.Outline * EdgeOfRim);
  }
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

  // How much of each pixel a disc around the centre covers, as multiples of 1/255, not yet limited to 0 to 255.
  const int reach = static_cast<int>(radius) + 2;
  std::vector<int> disc;
  for (int y = -reach; y <= reach; ++y) {
    for (int x = -reach; x <= reach; ++x) disc.push_back(static_cast<int>((radius - std::hypot(x, y)) * 255));
  }

  // Discs are drawn only around the pixels at the silhouette's edge. The opacity of such a pixel shows where the edge
  // is inside the pixel.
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
  // Starts at the bottom, so that shadows don't cast further shadows.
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
