/*
 * Shifts the input into a bit buffer and takes out groups, six bits at a time for text and eight
 * for bytes. Both directions rest on one alphabet, from which the reverse table is computed at
 * compile time.
 */
#include "platform/core/base64.h"

#include <array>
#include <cctype>
#include <cstdint>

#include "platform/core/exception.h"

namespace platform {

namespace {

constexpr std::string_view Base64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

// The value of each character, or -1 if it is not a Base64 digit.
constexpr auto Base64Values = [] {
  std::array<std::int8_t, 256> values{};
  values.fill(-1);
  for (int i = 0; i < 64; ++i) values[Base64Digits[i]] = i;
  return values;
}();

}  // namespace

std::string ToBase64(std::string_view bytes) {
  std::string text;
  text.reserve((bytes.size() + 2) / 3 * 4);
  std::uint32_t bits = 0;
  int bitCount = 0;
  for (const unsigned char byte : bytes) {
    bits = bits << 8 | byte;
    for (bitCount += 8; bitCount >= 6; bitCount -= 6) text += Base64Digits[bits >> (bitCount - 6) & 63];
  }
  // One or two bytes at the end leave 2 or 4 bits, which are filled up with zeros. The byte 77
  // gives 19 (T) in the loop and 16 (Q) here, so its text is "TQ==".
  if (bitCount > 0) text += Base64Digits[bits << (6 - bitCount) & 63];
  while (text.size() % 4 != 0) text += '=';
  return text;
}

std::string FromBase64(std::string_view text) {
  std::string bytes;
  bytes.reserve(text.size() / 4 * 3);
  std::uint32_t bits = 0;
  int bitCount = 0;
  std::size_t length = 0;
  std::size_t padding = 0;
  for (const unsigned char letter : text) {
    if (std::isspace(letter)) continue;
    ++length;
    if (letter == '=') {
      ++padding;
      continue;
    }
    if (Base64Values[letter] < 0 || padding > 0) throw Exception("The text holds a character that is not base64");
    bits = bits << 6 | Base64Values[letter];
    // Older bits remain above the new byte, and the cast cuts them off.
    if ((bitCount += 6) >= 8) bytes += static_cast<char>(bits >> (bitCount -= 8));
  }
  // Padding counts toward the length, but white space does not.
  if (length % 4 != 0 || padding > 2) throw Exception("No base64 text has this length");
  return bytes;
}

}  // namespace platform
