// Random choices that don't depend on a run's seed. Everything that belongs to the rules uses the engine's own
// generator.
#pragma once

#include <fmt/core.h>

#include <algorithm>
#include <span>
#include <vector>

#include "platform/core/enumeration.h"
#include "platform/core/exception.h"
#include "platform/core/random.h"

namespace client {

// A result with its weight. Weights are relative: 3 beside 1 is drawn three times out of four, and
// they needn't add up to anything.
template <class T>
class WeightedChance {
 public:
  WeightedChance(float chance, T result) : _chance(chance), _result(std::move(result)) {
    if (chance <= 0) {
      throw platform::Exception(
          fmt::format("Weighted chance has to be initialized with positive number! (Got {0})", chance));
    }
  }

  // A disabled entry stays in the generator and still blocks a second one with the same result,
  // but draws leave it out.
  bool Enabled = true;
  float Modifier = 1;  // 0 or less counts as 1

  // Always above 0.
  float Chance() const { return std::max(0.0001f, _chance * (Modifier <= 0 ? 1 : Modifier)); }
  const T& Result() const { return _result; }

  std::string ResultText() const {
    if constexpr (platform::NamedEnumeration<T>) {
      return platform::ToString(_result);
    } else {
      return fmt::format("{}", _result);
    }
  }
  std::string ToString() const { return fmt::format("{0}: {1}, {2}: {3}", "Result", ResultText(), "Chance", Chance()); }

 private:
  float _chance;
  T _result;
};

// Draws results in proportion to their weights. Each result occurs once at most, and T needs an
// equality operator for that.
template <class T>
class WeightedChanceGenerator {
 public:
  WeightedChanceGenerator() = default;
  explicit WeightedChanceGenerator(const std::vector<WeightedChance<T>>& data) {
    for (const WeightedChance<T>& chance : data) AddChance(chance);
  }

  // Sorted by weight at the time of the last addition, the highest first.
  std::span<WeightedChance<T>> WeightedChances() { return _weightedChances; }
  int ChancesAmount() const { return static_cast<int>(_weightedChances.size()); }
  // Finds disabled entries too. 0 can only mean that there is no such result, because Chance never
  // goes below 0.0001; AddChance relies on this.
  float GetChancesForResult(const T& toGet) const {
    const auto found = std::ranges::find(_weightedChances, toGet, &WeightedChance<T>::Result);
    return found == _weightedChances.end() ? 0 : found->Chance();
  }

  void AddChance(WeightedChance<T> toAdd) {
    if (GetChancesForResult(toAdd.Result()) > 0) {
      throw platform::Exception(fmt::format(
          "Attempted to add a chance for result {0}, which is already defined in generator.", toAdd.ResultText()));
    }
    _weightedChances.push_back(std::move(toAdd));
    std::ranges::sort(_weightedChances, std::greater(), &WeightedChance<T>::Chance);
  }
  void RemoveChance(const T& toRemove) {
    std::erase_if(_weightedChances, [&](const WeightedChance<T>& chance) { return chance.Result() == toRemove; });
  }
  void Clear() { _weightedChances.clear(); }

  // `minimumResult` reduces the weight of the most likely ones. Throws if no entry is enabled.
  T GenerateWeightedResult(float minimumResult = 0) const {
    // With weights 5, 3 and 2 the total is 10. A draw up to 5 takes the first entry, up to 8 the
    // second, and the rest the third. A minimum of 6 draws from 6 to 10, so the first can't win
    // and the others get 2 of 4 each.
    double weights = 0;
    for (const WeightedChance<T>& chance : _weightedChances) weights += chance.Enabled ? chance.Chance() : 0;
    const auto total = static_cast<float>(weights);
    const float draw = platform::Random::Range(std::clamp(minimumResult, 0.0f, total), total);
    // Remembers the latest enabled entry. If rounding leaves the float sum slightly below the
    // draw, the loop runs out and this entry is the result; null means that none was enabled.
    const WeightedChance<T>* last = nullptr;
    float sum = 0;
    for (const WeightedChance<T>& chance : _weightedChances) {
      if (!chance.Enabled) continue;
      last = &chance;
      if (draw <= (sum += chance.Chance())) break;
    }
    if (!last) throw platform::Exception("There is no enabled chance to draw from");
    return last->Result();
  }

 private:
  std::vector<WeightedChance<T>> _weightedChances;
};

}  // namespace client
