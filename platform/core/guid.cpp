/*
 * Creates ids and writes them as text. New() takes two numbers from NextGuidBits(), which draws
 * from a generator of the calling thread, or, once a SeededGuids has been constructed and until
 * one is destroyed, from a counter that all threads share. So seeded ids repeat only if the calls
 * come in the same order.
 */
#include "platform/core/guid.h"

#include <array>
#include <atomic>
#include <random>

#include "platform/core/seeded_guids.h"

namespace platform {
namespace {

std::mt19937_64 SeededBySystem() {
  std::random_device system;
  std::array<std::random_device::result_type, 8> noise;
  for (auto& word : noise) word = system();
  std::seed_seq seed(noise.begin(), noise.end());
  return std::mt19937_64(seed);
}

std::atomic<bool> areGuidsSeeded = false;
std::atomic<std::uint64_t> seededGuidState = 0;

std::uint64_t NextGuidBits() {
  if (!areGuidsSeeded) {
    thread_local std::mt19937_64 random = SeededBySystem();
    return random();
  }
  // The SplitMix64 algorithm, whose state is a single counter.
  std::uint64_t bits = seededGuidState += 0x9E37'79B9'7F4A'7C15;
  bits = (bits ^ bits >> 30) * 0xBF58'476D'1CE4'E5B9;
  bits = (bits ^ bits >> 27) * 0x94D0'49BB'1331'11EB;
  return bits ^ bits >> 31;
}

}  // namespace

SeededGuids::SeededGuids(std::uint64_t seed) {
  // The state comes before the flag, so a thread that sees the flag doesn't count from an old
  // state.
  seededGuidState = seed;
  areGuidsSeeded = true;
}

SeededGuids::~SeededGuids() { areGuidsSeeded = false; }

Guid Guid::New() {
  constexpr std::uint64_t version = 0xF000, variant = 0xC000'0000'0000'0000;
  const std::uint64_t high = NextGuidBits();
  const std::uint64_t low = NextGuidBits();
  // The third group of the text then starts with 4, and the fourth with 8, 9, a or b.
  return Guid((high & ~version) | 0x4000, (low & ~variant) | 0x8000'0000'0000'0000);
}

std::string Guid::ToString() const {
  std::string text(TextLength, '-');
  WriteTo(text.data());
  return text;
}

char* Guid::WriteTo(char* out) const {
  const auto write = [&out](std::uint64_t number, int digits) {
    for (int shift = 4 * (digits - 1); shift >= 0; shift -= 4) *out++ = "0123456789abcdef"[number >> shift & 0xF];
  };
  // Prints only the lowest eight digits, so the higher bits that remain after a shift need no
  // mask.
  write(_high >> 32, 8);
  *out++ = '-';
  write(_high >> 16, 4);
  *out++ = '-';
  write(_high, 4);
  *out++ = '-';
  write(_low >> 48, 4);
  *out++ = '-';
  write(_low, 12);
  return out;
}

}  // namespace platform
