// Numbers that take one draw each time they are asked for.
#pragma once

#include <cstdint>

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

}  // namespace engine
