// An animator's parameters, and the conditions that its transitions put on them. For this folder.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// All are whole numbers that begin at 0; a flag or a trigger is 1 while it is set.
struct AnimatorParameters {
  struct Parameter {
    std::string Name;
    std::int32_t Value = 0;
    bool IsTrigger = false;
  };

  // Adds one that is new.
  std::size_t IndexOf(std::string_view name);
  Parameter& operator[](std::string_view name) { return All[IndexOf(name)]; }

  std::vector<Parameter> All;
};

class Condition {
 public:
  enum class Outcome : std::uint8_t { Fails, Holds, Triggered };

  // Never holds.
  Condition() = default;
  // "Close", "State = 2 and not Locked or Count > 3"; also != and <. Throws Exception for anything else.
  Condition(std::string_view text, AnimatorParameters& parameters);

  bool IsEmpty() const { return _alternatives.empty(); }
  // Whether it holds without any trigger.
  bool Holds(const AnimatorParameters& parameters) const;
  // Whether it holds thanks to triggers, which are then used up.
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
