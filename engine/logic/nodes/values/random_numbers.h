// Numbers that take one draw each time they are asked for.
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
  // Without it, equal bounds give one less than either.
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
  std::vector<platform::Ref<const WeightedChance<float>>> RarityWeights;  // named as content names it; they are numbers

  float Get(const IGameContext& context) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<WeightedRandomValueFloatProvider>& type);
};

}  // namespace engine
