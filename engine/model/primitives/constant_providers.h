// Values that are constants in content.
#pragma once

#include "engine/contracts/context.h"
#include "platform/core/described.h"

namespace engine {

// Get ignores the context and returns Value, so the result is the same in every run. The setup
// check accepts any value, because a constant refers to nothing else.
template <class T>
class ConstantValueProvider final : public IValueProvider<T> {
 public:
  ConstantValueProvider() = default;
  explicit ConstantValueProvider(T value) : Value(value) {}

  T Value{};

  T Get(const IGameContext&) const override { return Value; }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

  static void Describe(platform::Description<ConstantValueProvider>& type);
};

using ConstantBoolValueProvider = ConstantValueProvider<bool>;
using ConstantIntValueProvider = ConstantValueProvider<std::int32_t>;
using ConstantFloatValueProvider = ConstantValueProvider<float>;

// T is deduced from the argument, so 2.0f gives a float provider, while 2.0 would give one for
// double, which has no Describe here.
template <class T>
platform::Ref<const IValueProvider<T>> Constant(T value) {
  return platform::Make<const ConstantValueProvider<T>>(value);
}

}  // namespace engine
