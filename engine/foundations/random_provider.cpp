#include "engine/foundations/random_provider.h"

#include "platform/core/date_time.h"

namespace engine {

namespace {

// Visits each number together with the one that is `Lag` places further on in the ring. There are two simple loops,
// because the compiler can turn those into vector instructions.
template <std::size_t Lag, std::size_t Size, class Step>
void ForEachPair(std::array<std::int32_t, Size>& ring, Step step) {
  for (std::size_t i = 0; i < Size - Lag; ++i) step(ring[i], ring[i + Lag]);
  for (std::size_t i = Size - Lag; i < Size; ++i) step(ring[i], ring[i - (Size - Lag)]);
}

}  // namespace

ConsistentRandom::ConsistentRandom(std::int32_t seed) : _next(_state.size()) {
  constexpr std::int32_t start = 161803398;
  // The lowest seed needs a special case, because it has no positive counterpart.
  std::int32_t last = start - (seed == std::numeric_limits<std::int32_t>::min() ? Max : std::abs(seed));
  _state.back() = last;
  std::int32_t value = 1;
  for (std::size_t i = 1, at = 0; i < _state.size(); ++i) {
    at += 21;
    if (at > _state.size()) at -= _state.size();
    std::int32_t& place = _state[at - 1];
    place = value;
    value = last - value;
    if (value < 0) value += Max;
    last = place;
  }
  for (int round = 0; round < 4; ++round) {
    ForEachPair<31>(_state, [](std::int32_t& number, std::int32_t other) {
      number -= other;
      if (number < 0) number += Max;
    });
  }
}

void ConsistentRandom::Refill() {
  ForEachPair<21>(_state, [](std::int32_t& number, std::int32_t other) {
    number -= other;
    if (number == Max) --number;
    if (number < 0) number += Max;
  });
  _next = 0;
}

RandomProvider::RandomProvider()
    : _seed(static_cast<std::int32_t>(platform::DateTime::UtcNow().Ticks() / platform::TimeSpan::TicksPerMillisecond %
                                      1000)),
      _random(_seed) {}

void RandomProvider::SetSeed(std::int32_t seed) {
  _seed = seed;
  _random = ConsistentRandom(seed);
}

}  // namespace engine
