#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// Components range from 0 to 1 and are not multiplied by alpha.
struct Color {
  float R = 1;
  float G = 1;
  float B = 1;
  float A = 1;

  static constexpr Color White() { return {}; }
  static constexpr Color Black() { return {0, 0, 0, 1}; }
  static constexpr Color Clear() { return {0, 0, 0, 0}; }
  static constexpr Color FromRgb(std::uint32_t rgb) { return FromRgba(rgb << 8 | 0xFF); }
  static constexpr Color FromRgba(std::uint32_t rgba) {
    const auto part = [rgba](int shift) { return static_cast<float>(rgba >> shift & 0xFF) / 255; };
    return {part(24), part(16), part(8), part(0)};
  }

  std::uint32_t ToRgba() const;  // limits the components to 0 to 1
  std::string ToHex() const;     // "RRGGBBAA"
  constexpr Color WithAlpha(float alpha) const { return {R, G, B, alpha}; }
  constexpr Color operator*(Color other) const { return {R * other.R, G * other.G, B * other.B, A * other.A}; }
  bool operator==(const Color&) const = default;

  // Accepts "#RGB", "#RRGGBB", "#RRGGBBAA" and names from the palette ("amber"). An opacity may follow: "night 62%".
  static std::optional<Color> Parse(std::string_view text);
  char* WriteTo(char* text) const;
  std::string ToString() const { return "#" + ToHex(); }
};

constexpr Color Lerp(Color from, Color to, float t) {
  return {from.R + (to.R - from.R) * t, from.G + (to.G - from.G) * t, from.B + (to.B - from.B) * t,
          from.A + (to.A - from.A) * t};
}

}  // namespace platform
