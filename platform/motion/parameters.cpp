/*
 * Turns the text of a transition's condition into tests and evaluates them against an animator's
 * parameters. The constructor splits the text at "or" and then at "and", and stores each parameter
 * as an index. Evaluate judges one alternative; Holds looks for one that is true without triggers,
 * and TakeTriggers for one that needs them. A condition must be evaluated with the parameters it
 * was built with, since its indexes refer to them.
 */
#include "platform/motion/parameters.h"

#include <fmt/core.h>

#include <algorithm>
#include <charconv>
#include <utility>

#include "platform/core/exception.h"
#include "platform/motion/clip.h"

namespace platform {

std::size_t AnimatorParameters::IndexOf(std::string_view name) {
  const std::size_t index = std::ranges::find(All, name, &Parameter::Name) - All.begin();
  if (index == All.size()) All.push_back({std::string(name)});
  return index;
}

Condition::Condition(std::string_view text, AnimatorParameters& parameters) {
  if (text.empty()) return;
  for (const std::string_view alternative : SplitAt(text, " or ")) {
    Tests& tests = _alternatives.emplace_back();
    for (std::string_view name : SplitAt(alternative, " and ")) {
      // A bare name means "not equal to 0", and "not" turns this into "equal to 0".
      Test test{0, '!', 0};
      bool isSound = true;
      if (const std::size_t sign = name.find_first_of("=!<>"); sign != std::string_view::npos) {
        test.Comparison = name[sign];
        // The number must fill the whole right side. "Count >= 2" is split at ">", and fails
        // because "= 2" doesn't start with a digit.
        const std::vector<std::string_view> sides = SplitAt(name, test.Comparison == '!' ? "!=" : name.substr(sign, 1));
        const auto [end, error] = std::from_chars(sides.back().begin(), sides.back().end(), test.Operand);
        isSound = sides.size() == 2 && error == std::errc() && end == sides.back().end();
        name = sides.front();
      } else if (name.starts_with("not ")) {
        test.Comparison = '=';
        name.remove_prefix(4);
      }
      if (!isSound || name.empty() || name.find(' ') != std::string_view::npos) {
        throw Exception(fmt::format("'{}' is no condition", alternative));
      }
      test.Parameter = parameters.IndexOf(name);
      tests.push_back(test);
    }
  }
}

Condition::Outcome Condition::Evaluate(const Tests& tests, const AnimatorParameters& parameters) {
  Outcome outcome = Outcome::Holds;
  for (const auto& [index, comparison, operand] : tests) {
    const AnimatorParameters::Parameter& parameter = parameters.All[index];
    // Reduces the comparison to one sign: 3 against the operand 2 gives '>', which passes "> 2"
    // and "!= 2".
    const char order = parameter.Value < operand ? '<' : parameter.Value > operand ? '>' : '=';
    if (comparison == '!' ? order == '=' : order != comparison) return Outcome::Fails;
    if (parameter.IsTrigger) outcome = Outcome::Triggered;
  }
  return outcome;
}

bool Condition::Holds(const AnimatorParameters& parameters) const {
  return std::ranges::any_of(_alternatives,
                             [&](const Tests& tests) { return Evaluate(tests, parameters) == Outcome::Holds; });
}

bool Condition::TakeTriggers(AnimatorParameters& parameters) const {
  for (const Tests& tests : _alternatives) {
    // Takes the first alternative that is true through triggers. Triggers in later alternatives
    // stay set.
    if (Evaluate(tests, parameters) != Outcome::Triggered) continue;
    for (const Test& test : tests) {
      AnimatorParameters::Parameter& parameter = parameters.All[test.Parameter];
      // Flags and numbers in the same alternative keep their values.
      if (std::exchange(parameter.IsTrigger, false)) parameter.Value = 0;
    }
    return true;
  }
  return false;
}

}  // namespace platform
