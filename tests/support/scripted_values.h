// A value provider that returns the values of a test one after the other. This shows how often it is asked.
#pragma once

#include <algorithm>
#include <vector>

#include "engine/logic/nodes/conditionals/conditional.h"

namespace engine {

// The last value is repeated.
template <class T, class Interface = IValueProvider<T>>
struct ScriptedValue final : Interface {
  explicit ScriptedValue(std::vector<T> answers) : Answers(std::move(answers)) {}

  std::vector<T> Answers;
  mutable std::size_t Reads = 0;

  T Get(const IGameContext&) const override { return Answers[std::min(Reads++, Answers.size() - 1)]; }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
};

template <class T, class... More>
platform::Ref<ScriptedValue<T>> InTurn(T first, More... more) {
  return platform::Make<ScriptedValue<T>>(std::vector<T>{first, more...});
}

// A conditional that is met when `answer` is true.
inline platform::Ref<const BaseConditional> When(platform::Ref<const IValueProvider<bool>> answer) {
  struct Asking final : BaseConditional {
    platform::Ref<const IValueProvider<bool>> Answer;
    bool ExecuteInternal(IGameSpinContext& context) const override { return Answer->Get(context); }
  };
  const auto condition = platform::Make<Asking>();
  condition->Answer = std::move(answer);
  return condition;
}

}  // namespace engine
