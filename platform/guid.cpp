#include "platform/guid.h"

#include <array>
#include <random>

namespace platform {
namespace {

std::mt19937_64 SeededBySystem() {
  std::random_device system;
  std::array<std::random_device::result_type, 8> noise;
  for (auto& word : noise) word = system();
  std::seed_seq seed(noise.begin(), noise.end());
  return std::mt19937_64(seed);
}

}  // namespace

Guid Guid::New() {
  thread_local std::mt19937_64 random = SeededBySystem();
  constexpr std::uint64_t version = 0xF000, variant = 0xC000'0000'0000'0000;
  const std::uint64_t high = random();
  const std::uint64_t low = random();
  return Guid((high & ~version) | 0x4000, (low & ~variant) | 0x8000'0000'0000'0000);
}

std::string Guid::ToString() const {
  std::string text(TextLength, '-');
  WriteTo(text.data());
  return text;
}

char* Guid::WriteTo(char* out) const {
  int shift = 64;
  for (std::size_t i = 0; i < TextLength; ++i) {
    if (IsHyphenAt(i)) {
      *out++ = '-';
      continue;
    }
    shift = (shift - 4) & 63;
    *out++ = "0123456789abcdef"[(i < TextLength / 2 ? _high : _low) >> shift & 0xF];
  }
  return out;
}

}  // namespace platform
