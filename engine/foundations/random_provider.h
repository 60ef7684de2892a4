// Random numbers. All random decisions of the game use the container's one IRandomProvider.
//
// The state of the provider is one number. Setting the seed starts the sequence that belongs to it. Each draw adds one
// to the number that GetSeed() returns. Setting this number later starts another sequence, and doesn't continue the old
// one. So a single integer determines everything random in a spin.
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <utility>
#include <vector>

#include "platform/core/enumeration.h"
#include "platform/core/exception.h"

namespace engine {

// A subtractive random generator. The sequence for a seed is the same on every device, and must never change.
class ConsistentRandom {
 public:
  explicit ConsistentRandom(std::int32_t seed);

  // Returns a number from 0 to 2147483646.
  std::int32_t Next() {
    if (_next == _state.size()) Refill();
    return _state[_next++];
  }
  // Returns a number in [0, 1).
  double NextDouble() { return Next() * (1.0 / Max); }

 private:
  static constexpr std::int32_t Max = 2147483647;

  void Refill();

  // The last 55 numbers. Each new number is the difference of two of them.
  std::array<std::int32_t, 55> _state;
  std::size_t _next;
};

class IRandomProvider {
 public:
  virtual ~IRandomProvider() = default;

  virtual void SetSeed(std::int32_t seed) = 0;
  virtual std::int32_t GetSeed() const = 0;

  // Returns a number in [0, 1]. The 1 is rare: it comes from rounding to single precision, about once in 30 million
  // draws. All functions below use this one.
  virtual float Next() = 0;

  bool Chance01(float chance) { return Next() < chance; }

  // The result can be equal to `max`.
  float Range(float min, float max) { return min + (max - min) * Next(); }

  // Cuts towards zero. So if the range contains negative and positive numbers, 0 is twice as likely as each other
  // number. Above 2^24, single precision skips numbers, and the result may be slightly below `min`.
  std::int32_t Range(std::int32_t min, std::int32_t max, bool isMaxInclusive) {
    const std::int64_t end = std::int64_t{max} + isMaxInclusive;
    const float drawn = static_cast<float>(min) + static_cast<float>(end - min) * Next();
    return static_cast<std::int32_t>(std::min(static_cast<std::int64_t>(drawn), end - 1));
  }

  // Takes one draw for each element, including the last one.
  template <class T>
  std::vector<T> Shuffle(std::vector<T> toShuffle) {
    const auto count = static_cast<std::int32_t>(toShuffle.size());
    for (std::int32_t i = 0; i < count; ++i) std::swap(toShuffle[i], toShuffle[Range(i, count, false)]);
    return toShuffle;
  }

  // Takes one draw, and gives the same result as PickRandom(list, 1). Throws if the list is empty.
  template <class List>
  const typename List::value_type& PickOne(const List& list) {
    if (list.size() == 0) throw platform::ArgumentException("There is nothing to pick from", "list");
    return list[static_cast<std::size_t>(Range(0, static_cast<std::int32_t>(list.size()), false))];
  }

  // Keeps at most `amount` random elements, in the order in which they were drawn. Takes one draw for each.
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

  // The same, but returns a new list.
  template <class List>
  std::vector<typename List::value_type> PickRandom(const List& list, std::int32_t amount) {
    std::vector<typename List::value_type> picked(list.begin(), list.end());
    KeepRandom(picked, amount);
    return picked;
  }

  // Draws from all values, and repeats this while the result is in `except`. Throws if all values are.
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
  // Starts with a random seed. The application sets the real one.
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

// Uses another seed for the provider as long as this object lives. After that, the provider's old number is set again.
// This starts the sequence of that number, and doesn't continue the old one.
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
