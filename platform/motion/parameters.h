// An animator's parameters, and the conditions for its transitions. Only for this folder.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// All parameters are whole numbers that start at 0. A flag or a trigger is 1 while it is set.
struct AnimatorParameters {
  struct Parameter {
    std::string Name;
    std::int32_t Value = 0;
    bool IsTrigger = false;
  };

  // Adds the parameter if it doesn't exist.
  std::size_t IndexOf(std::string_view name);
  Parameter& operator[](std::string_view name) { return All[IndexOf(name)]; }

  std::vector<Parameter> All;
};

class Condition {
 public:
  enum class Outcome : std::uint8_t { Fails, Holds, Triggered };

  // A condition that is never true.
  Condition() = default;
  // For example "Close" or "State = 2 and not Locked or Count > 3". The operators != and < are also allowed. Other
  // texts throw an Exception.
  Condition(std::string_view text, AnimatorParameters& parameters);

  bool IsEmpty() const { return _alternatives.empty(); }
  // Whether the condition is true without any trigger.
  bool Holds(const AnimatorParameters& parameters) const;
  // Whether the condition is true because of triggers. If so, these triggers are reset.
  bool TakeTriggers(AnimatorParameters& parameters) const;

 private:
  struct Test {
    std::size_t Parameter;
    char Comparison;
    std::int32_t Operand;
  };
  using Tests = std::vector<Test>;

  static Outcome Evaluate(const Tests& tests, const AnimatorParameters& parameters);

  std::vector<Tests> _alternatives;
};

}  // namespace platform
