// Numbers that take one random draw each time they are evaluated.
#pragma once

#include <cstdint>

#include "engine/foundations/weighted_chance.h"
#include "engine/logic/nodes/base/node.h"

namespace engine {

template <class T>
class BaseNumericRandomValueProvider : public IValueProvider<T> {
 public:
  T Min{};
  T Max{};

  void AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                           platform::Ptr<const platform::Object> source) const override {
    assert.IsTrue(Min <= Max, "Min <= Max", source);
  }
};

class RandomValueIntProvider final : public BaseNumericRandomValueProvider<std::int32_t> {
 public:
  // If it is false and both bounds are equal, the result is one less than the bounds.
  bool IsMaxBoundInclusive = false;

  std::int32_t Get(const IGameContext& context) const override;
  static void Describe(platform::Description<RandomValueIntProvider>& type);
};

class RandomValueFloatProvider final : public BaseNumericRandomValueProvider<float> {
 public:
  float Get(const IGameContext& context) const override;
  static void Describe(platform::Description<RandomValueFloatProvider>& type);
};

struct WeightedRandomValueFloatProvider final : IValueProvider<float> {
  // The name is the one in content; the values are numbers, not rarities.
  std::vector<platform::Ref<const WeightedChance<float>>> RarityWeights;

  float Get(const IGameContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<WeightedRandomValueFloatProvider>& type);
};

}  // namespace engine
