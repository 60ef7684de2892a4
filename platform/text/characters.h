// Functions for the characters of a UTF-8 text.
#pragma once

#include <algorithm>
#include <cstddef>
#include <string>
#include <string_view>

namespace platform {

// The other bytes of a code point have the form 10xxxxxx. In "é", which is C3 A9, only C3 begins
// one.
constexpr bool BeginsCodePoint(char byte) { return (byte & 0xC0) != 0x80; }

constexpr std::ptrdiff_t CodePointsIn(std::string_view text) { return std::ranges::count_if(text, BeginsCodePoint); }

inline std::string FirstCodePoints(std::string_view text, std::ptrdiff_t count) {
  // Finds the first byte after `count` whole code points, so that none is cut in half. With a
  // count of 1, "éa" gives "é".
  const auto isBeyond = [&count](char byte) { return BeginsCodePoint(byte) && count-- <= 0; };
  return {text.begin(), std::ranges::find_if(text, isBeyond)};
}

// Changes only A to Z.
inline std::string Lowered(std::string_view text) {
  std::string lowered(text);
  for (char& letter : lowered) {
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  }
  return lowered;
}

}  // namespace platform
