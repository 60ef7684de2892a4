#pragma once

#include <array>
#include <bit>
#include <cstdint>

namespace platform {

// A hash of 64 bits for several values, so that one comparison shows whether anything has changed.
class Fingerprint {
 public:
  // The values must consist of four-byte parts without padding, like floats, points and colours.
  template <class... T>
  constexpr Fingerprint& Add(const T&... values) {
    (Mix(std::bit_cast<std::array<std::uint32_t, sizeof(T) / 4>>(values)), ...);
    return *this;
  }

  constexpr std::uint64_t Value() const { return _value; }
  bool operator==(const Fingerprint&) const = default;

 private:
  constexpr void Mix(const auto& words) {
    for (const std::uint32_t word : words) _value = std::rotl((_value ^ word) * 0x9E3779B97F4A7C15, 29);
  }

  std::uint64_t _value = 0xCBF29CE484222325;
};

}  // namespace platform
