// A 128-bit identifier. The default value is the empty one.
#pragma once

#include <array>
#include <compare>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

class Guid {
 public:
  static constexpr std::size_t TextLength = 36;

  constexpr Guid() = default;
  constexpr Guid(std::uint64_t high, std::uint64_t low) : _high(high), _low(low) {}

  // Creates a random id (version 4). Each thread has its own generator, so this needs no lock and no system call.
  static Guid New();

  // Accepts only the text with hyphens, in upper or lower case.
  static constexpr std::optional<Guid> Parse(std::string_view text);

  constexpr bool IsEmpty() const { return (_high | _low) == 0; }

  // The first sixteen and the last sixteen digits of the text.
  constexpr std::uint64_t High() const { return _high; }
  constexpr std::uint64_t Low() const { return _low; }

  std::string ToString() const;
  // Writes exactly TextLength characters and returns the end of the text.
  char* WriteTo(char* out) const;

  // The same order as that of the texts.
  friend constexpr auto operator<=>(const Guid&, const Guid&) = default;

 private:
  std::uint64_t _high = 0;
  std::uint64_t _low = 0;
};

namespace detail {

// The value of each hexadecimal digit, and 16 for all other characters.
inline constexpr auto HexDigits = [] {
  std::array<std::uint8_t, 256> digits{};
  digits.fill(16);
  for (int i = 0; i < 10; ++i) digits['0' + i] = i;
  for (int i = 10; i < 16; ++i) digits['a' + i - 10] = digits['A' + i - 10] = i;
  return digits;
}();

}  // namespace detail

constexpr std::optional<Guid> Guid::Parse(std::string_view text) {
  if (text.size() != TextLength || text[8] != '-' || text[13] != '-' || text[18] != '-' || text[23] != '-') {
    return std::nullopt;
  }
  unsigned bits = 0;  // combines the values of all digits, so that one check at the end finds any invalid character
  const auto read = [&](std::size_t begin, std::size_t length) {
    std::uint64_t number = 0;
    for (const char character : text.substr(begin, length)) {
      const unsigned digit = detail::HexDigits[static_cast<unsigned char>(character)];
      bits |= digit;
      number = number << 4 | digit;
    }
    return number;
  };
  const Guid guid(read(0, 8) << 32 | read(9, 4) << 16 | read(14, 4), read(19, 4) << 48 | read(24, 12));
  return bits < 16 ? std::optional(guid) : std::nullopt;
}

namespace literals {

// For example "0d9f3a52-7c1e-4b58-9a64-5e2f8c01b7d3"_guid. An invalid text doesn't compile.
consteval Guid operator""_guid(const char* text, std::size_t length) { return Guid::Parse({text, length}).value(); }

}  // namespace literals
}  // namespace platform

template <>
struct std::hash<platform::Guid> {
  std::size_t operator()(const platform::Guid& guid) const noexcept { return guid.High() ^ guid.Low(); }
};
