#include "platform/drawing/color.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <utility>

namespace platform {
namespace {

constexpr std::pair<std::string_view, std::uint32_t> Palette[] = {
    {"night", 0x0C2230FF},  {"deep", 0x123A47FF},      {"mist", 0xA9D8D0FF},   {"dusk", 0xF0A083FF},
    {"vellum", 0xFBF0D4FF}, {"ink", 0x2B1D24FF},       {"sepia", 0x5C4034FF},  {"oak", 0x9A643CFF},
    {"amber", 0xFFB938FF},  {"teal", 0x259A98FF},      {"reed", 0x5FAB45FF},   {"wax", 0xD2483FFF},
    {"cream", 0xFFFBEAFF},  {"gold", 0xFFD75EFF},      {"common", 0x7F9468FF}, {"rare", 0x2F8FD0FF},
    {"epic", 0x9358D6FF},   {"legendary", 0xF2942AFF}, {"white", 0xFFFFFFFF},  {"black", 0x000000FF},
    {"grey", 0x808080FF},   {"red", 0xFF0000FF},       {"green", 0x00FF00FF},  {"blue", 0x0000FFFF},
    {"yellow", 0xFFEB04FF}, {"orange", 0xFF8000FF},    {"clear", 0x00000000}};

std::optional<std::uint32_t> ReadWholeNumber(std::string_view digits, int base) {
  std::uint32_t value = 0;
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, base);
  if (error != std::errc() || end != digits.data() + digits.size()) return std::nullopt;
  return value;
}

std::optional<Color> ReadHexColor(std::string_view digits) {
  const std::optional<std::uint32_t> value = ReadWholeNumber(digits, 16);
  if (!value) return std::nullopt;
  if (digits.size() == 3) return Color::FromRgb(((*value & 0xF00) << 8 | (*value & 0xF0) << 4 | (*value & 0xF)) * 0x11);
  if (digits.size() == 6) return Color::FromRgb(*value);
  if (digits.size() == 8) return Color::FromRgba(*value);
  return std::nullopt;
}

}  // namespace

std::uint32_t Color::ToRgba() const {
  const auto byte = [](float part) {
    return part > 0 ? static_cast<std::uint32_t>(std::min(part, 1.0f) * 255 + 0.5f) : 0;
  };
  return byte(R) << 24 | byte(G) << 16 | byte(B) << 8 | byte(A);
}

std::string Color::ToHex() const { return fmt::format("{:08X}", ToRgba()); }

std::optional<Color> Color::Parse(std::string_view text) {
  if (const std::size_t space = text.find(' '); space != std::string_view::npos && text.ends_with('%')) {
    const std::optional<Color> color = Parse(text.substr(0, space));
    const std::optional<std::uint32_t> percent = ReadWholeNumber(text.substr(space + 1, text.size() - space - 2), 10);
    if (!color || !percent || *percent > 100) return std::nullopt;
    return color->WithAlpha(static_cast<float>(*percent) / 100);
  }
  if (text.starts_with('#')) return ReadHexColor(text.substr(1));
  for (const auto& [name, rgba] : Palette) {
    if (name == text) return FromRgba(rgba);
  }
  return std::nullopt;
}

char* Color::WriteTo(char* text) const { return fmt::format_to(text, "#{:08X}", ToRgba()); }

}  // namespace platform
