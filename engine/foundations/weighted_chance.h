// Random choices between options with different weights. Each choice takes one draw.
//
// Content lists its options as `std::vector<Ref<const WeightedChance<RarityType>>>`. A generator works on copies, which
// can be changed before the draw. For example, rarities without candidates are disabled, and others are raised by luck.
#pragma once

#include <algorithm>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/foundations/random_provider.h"
#include "platform/container/container.h"
#include "platform/core/described.h"
#include "platform/core/enumeration.h"
#include "platform/core/exception.h"
#include "platform/core/ref.h"
#include "platform/core/scratch_list.h"

namespace engine {

std::string DescribeWeightedChance(std::string_view result, float chance);

template <class T>
class WeightedChance final : public platform::Object {
 public:
  // The minimum weight, so that every enabled option can be drawn.
  static constexpr float LowestChance = 0.0001f;

  WeightedChance() = default;
  WeightedChance(float chance, T result) : Result(std::move(result)), _chance(chance), _isEnabled(chance > 0) {}

  // The weight including the modifier.
  float Chance() const {
    const float chance = _chance * _modifier;
    return chance > LowestChance ? chance : LowestChance;
  }
  bool Enabled() const { return _isEnabled; }
  void SetEnabled(bool isEnabled) { _isEnabled = isEnabled; }
  float Modifier() const { return _modifier; }
  // Multiplies the weight. Modifiers of 0 or less count as 1.
  void SetModifier(float modifier) { _modifier = modifier > 0 ? modifier : 1; }

  T Result{};

  // For example "Result: Rare, Chance: 10".
  std::string ToString() const override {
    if constexpr (std::is_arithmetic_v<T>) {
      return DescribeWeightedChance(std::to_string(Result), Chance());
    } else if constexpr (std::is_enum_v<T>) {
      return DescribeWeightedChance(platform::ToString(Result), Chance());
    } else {
      return DescribeWeightedChance(Result ? Result->ToString() : "", Chance());
    }
  }

  // Sorting puts the option with the highest weight first.
  friend bool operator<(const WeightedChance& left, const WeightedChance& right) {
    return left.Chance() > right.Chance();
  }

  // All types of results share one saved name, because the list that contains the options determines the type.
  static void Describe(platform::Description<WeightedChance>& type) {
    type.Named("Varnhold.Core.Data.WeightedChance.WeightedChance`1", "Varnhold.Core.Data")
        .template Member<&WeightedChance::_chance>("_chance")
        .template Member<&WeightedChance::_isEnabled>("Enabled")
        .template Member<&WeightedChance::_modifier>("Modifier")
        .template Member<&WeightedChance::Result>("Result")
        .template CompletedBy<&WeightedChance::NormalizeModifier>();
  }

 private:
  void NormalizeModifier() { SetModifier(_modifier); }

  float _chance = 0;
  bool _isEnabled = true;
  float _modifier = 1;
};

template <class T>
class WeightedChanceGenerator {
 public:
  using Option = platform::Ptr<const WeightedChance<T>>;

  explicit WeightedChanceGenerator(IRandomProvider& random) : _random(random) {}
  template <class List>
  WeightedChanceGenerator(IRandomProvider& random, const List& chances) : _random(random) {
    AddRange(chances);
  }

  // Adds an enabled copy with the option's current weight.
  void AddChance(Option toAdd) { _weightedChances.emplace_back(toAdd->Chance(), toAdd->Result); }
  template <class List>
  void AddRange(const List& toAdd) {
    for (const auto& chance : toAdd) AddChance(chance);
  }
  // Removes the first option with that result.
  void RemoveChance(const T& toRemove) {
    const auto found = Find(toRemove);
    if (found != _weightedChances.end()) _weightedChances.erase(found);
  }

  std::span<WeightedChance<T>> Chances() { return _weightedChances; }
  // Returns the weight of the first option with that result, or 0 if there is none.
  float GetChancesForResult(const T& toGet) {
    const auto found = Find(toGet);
    return found == _weightedChances.end() ? 0 : found->Chance();
  }

  // Throws if no option is enabled, but takes the draw all the same.
  T GenerateWeightedResult() {
    double total = 0;
    for (const WeightedChance<T>& option : _weightedChances) {
      if (option.Enabled()) total += option.Chance();
    }
    const float threshold = static_cast<float>(total) * _random.Next();
    const WeightedChance<T>* last = nullptr;
    float sum = 0;
    for (const WeightedChance<T>& option : _weightedChances) {
      if (!option.Enabled()) continue;
      last = &option;
      sum += option.Chance();
      if (threshold <= sum) break;
    }
    if (!last) throw platform::Exception("There is no option to draw from");
    return last->Result;  // reached only if the sum is too low because of a rounding error
  }

 private:
  auto Find(const T& result) {
    return std::find_if(_weightedChances.begin(), _weightedChances.end(),
                        [&](const WeightedChance<T>& option) { return option.Result == result; });
  }

  IRandomProvider& _random;
  platform::ScratchList<WeightedChance<T>> _weightedChances;  // a scratch list, because items draw in every spin
};

// Creates generators that use the container's random provider.
template <class T>
class WeightedChanceGeneratorFactory {
 public:
  explicit WeightedChanceGeneratorFactory(IRandomProvider& random) : _random(random) {}

  template <class List>
  WeightedChanceGenerator<T> Create(const List& chances) {
    return WeightedChanceGenerator<T>(_random, chances);
  }

 private:
  IRandomProvider& _random;
};

}  // namespace engine

// Makes the factory available for every type of result without registering it.
template <class T>
struct platform::DefaultImplementation<engine::WeightedChanceGeneratorFactory<T>> {
  using Type = engine::WeightedChanceGeneratorFactory<T>;
};
