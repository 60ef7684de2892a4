#pragma once

#include <array>
#include <bit>
#include <cstdint>

namespace platform {

// Sixty-four bits that stand for some values, so that telling whether anything changed takes one comparison.
class Fingerprint {
 public:
  // Values must be made of four-byte parts without padding, as floats, points and colours are.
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
