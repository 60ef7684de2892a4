// Every random decision of the game draws from the container's one IRandomProvider.
//
// The provider's state is one number. Setting the seed begins the sequence that belongs to it; each draw adds one to
// the number that GetSeed() returns. Setting that number later begins its own sequence and doesn't go on with the old
// one: what a spin does is then a matter of one integer.
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <utility>
#include <vector>

#include "platform/core/enumeration.h"
#include "platform/core/exception.h"

namespace engine {

// A subtractive generator. What follows from a seed is the same on every device and must stay so forever.
class ConsistentRandom {
 public:
  explicit ConsistentRandom(std::int32_t seed);

  // From 0 to 2147483646.
  std::int32_t Next() {
    if (_next == _state.size()) Refill();
    return _state[_next++];
  }
  // In [0, 1).
  double NextDouble() { return Next() * (1.0 / Max); }

 private:
  static constexpr std::int32_t Max = 2147483647;

  void Refill();

  // The last numbers; each new one is the difference of two of them.
  std::array<std::int32_t, 55> _state;
  std::size_t _next;
};

class IRandomProvider {
 public:
  virtual ~IRandomProvider() = default;

  virtual void SetSeed(std::int32_t seed) = 0;
  virtual std::int32_t GetSeed() const = 0;

  // In [0, 1]: rounding to single precision reaches 1 once in some 30 million draws. All below draws from here.
  virtual float Next() = 0;

  bool Chance01(float chance) { return Next() < chance; }

  // Can reach `max`.
  float Range(float min, float max) { return min + (max - min) * Next(); }

  // Cuts towards zero, so in a range that spans zero the 0 has twice the share of each other number. Beyond 2^24 single
  // precision skips numbers, and may fall just short of `min`.
  std::int32_t Range(std::int32_t min, std::int32_t max, bool isMaxInclusive) {
    const std::int64_t end = std::int64_t{max} + isMaxInclusive;
    const float drawn = static_cast<float>(min) + static_cast<float>(end - min) * Next();
    return static_cast<std::int32_t>(std::min(static_cast<std::int64_t>(drawn), end - 1));
  }

  // One draw for each element, the last one included.
  template <class T>
  std::vector<T> Shuffle(std::vector<T> toShuffle) {
    const auto count = static_cast<std::int32_t>(toShuffle.size());
    for (std::int32_t i = 0; i < count; ++i) std::swap(toShuffle[i], toShuffle[Range(i, count, false)]);
    return toShuffle;
  }

  // With one draw, the same as PickRandom(list, 1). Throws for an empty list.
  template <class List>
  const typename List::value_type& PickOne(const List& list) {
    if (list.size() == 0) throw platform::ArgumentException("There is nothing to pick from", "list");
    return list[static_cast<std::size_t>(Range(0, static_cast<std::int32_t>(list.size()), false))];
  }

  // Leaves up to `amount` of the elements, in the order in which they were drawn, with one draw for each.
  template <class List>
  void KeepRandom(List& list, std::int32_t amount) {
    if (list.empty()) return;
    if (amount < 0) throw platform::ArgumentException("Nobody can pick fewer than none", "amount");

    auto left = list.begin();
    for (; amount > 0 && left != list.end(); --amount, ++left) {
      const auto drawn = left + Range(0, static_cast<std::int32_t>(list.end() - left), false);
      std::rotate(left, drawn, drawn + 1);
    }
    list.erase(left, list.end());
  }

  // The same, from a list that stays as it is.
  template <class List>
  std::vector<typename List::value_type> PickRandom(const List& list, std::int32_t amount) {
    std::vector<typename List::value_type> picked(list.begin(), list.end());
    KeepRandom(picked, amount);
    return picked;
  }

  // Draws among all values, and again for as long as it meets an excepted one. Throws when none is left.
  template <platform::NamedEnumeration TEnum>
  TEnum GetRandomEnumValue(const std::vector<TEnum>& except = {}) {
    const auto isExcepted = [&](const platform::NamedValue<TEnum>& named) {
      return std::ranges::count(except, named.Value) > 0;
    };
    const auto& values = platform::NamedValues<TEnum>();
    if (std::ranges::all_of(values, isExcepted)) {
      throw platform::ArgumentException("There is nothing to pick from", "except");
    }
    while (true) {
      if (const auto& drawn = PickOne(values); !isExcepted(drawn)) return drawn.Value;
    }
  }
};

class RandomProvider final : public IRandomProvider {
 public:
  // Begins anywhere; the application sets the seed.
  RandomProvider();

  void SetSeed(std::int32_t seed) override;
  std::int32_t GetSeed() const override { return _seed; }
  float Next() override {
    ++_seed;
    return static_cast<float>(_random.NextDouble());
  }

 private:
  std::int32_t _seed;
  ConsistentRandom _random;
};

// Draws from another seed for as long as it lives. Afterwards the provider begins the sequence of the number at which
// it stood before, which is not the rest of the sequence that it was in.
class ScopedRandomContext {
 public:
  ScopedRandomContext(IRandomProvider& randomProvider, std::int32_t scopedInitialSeed)
      : _randomProvider(randomProvider), _seed(randomProvider.GetSeed()) {
    _randomProvider.SetSeed(scopedInitialSeed);
  }
  ScopedRandomContext(const ScopedRandomContext&) = delete;
  ScopedRandomContext& operator=(const ScopedRandomContext&) = delete;
  ~ScopedRandomContext() { _randomProvider.SetSeed(_seed); }

 private:
  IRandomProvider& _randomProvider;
  std::int32_t _seed;
};

}  // namespace engine
