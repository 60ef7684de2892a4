// A 128-bit identifier. The default value is the empty one.
#pragma once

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

  // Random (version 4). Each thread has its own generator, so drawing takes neither a lock nor a system call.
  static Guid New();

  // Takes the hyphenated text in either case and nothing else.
  static constexpr std::optional<Guid> Parse(std::string_view text);

  constexpr bool IsEmpty() const { return (_high | _low) == 0; }

  // The first and the last sixteen digits of the text.
  constexpr std::uint64_t High() const { return _high; }
  constexpr std::uint64_t Low() const { return _low; }

  std::string ToString() const;
  // Writes exactly TextLength characters and returns the place after them.
  char* WriteTo(char* out) const;

  // The order of the texts.
  friend constexpr auto operator<=>(const Guid&, const Guid&) = default;

 private:
  static constexpr bool IsHyphenAt(std::size_t position) {
    return position == 8 || position == 13 || position == 18 || position == 23;
  }

  std::uint64_t _high = 0;
  std::uint64_t _low = 0;
};

constexpr std::optional<Guid> Guid::Parse(std::string_view text) {
  if (text.size() != TextLength) return std::nullopt;
  std::uint64_t high = 0;
  std::uint64_t low = 0;
  for (std::size_t i = 0; i < TextLength; ++i) {
    const char character = text[i];
    if (IsHyphenAt(i)) {
      if (character != '-') return std::nullopt;
      continue;
    }
    const char lowerCase = static_cast<char>(character | 0x20);
    int digit = 0;
    if (character >= '0' && character <= '9') {
      digit = character - '0';
    } else if (lowerCase >= 'a' && lowerCase <= 'f') {
      digit = lowerCase - 'a' + 10;
    } else {
      return std::nullopt;
    }
    std::uint64_t& half = i < TextLength / 2 ? high : low;
    half = half << 4 | static_cast<std::uint64_t>(digit);
  }
  return Guid(high, low);
}

namespace literals {

// "0d9f3a52-7c1e-4b58-9a64-5e2f8c01b7d3"_guid; a text that is none doesn't compile.
consteval Guid operator""_guid(const char* text, std::size_t length) { return Guid::Parse({text, length}).value(); }

}  // namespace literals
}  // namespace platform

template <>
struct std::hash<platform::Guid> {
  std::size_t operator()(const platform::Guid& guid) const noexcept { return guid.High() ^ guid.Low(); }
};
