#include "app/balance/report.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <iostream>

namespace app {

void Report::Title(std::string_view text) { std::cout << fmt::format("\n{}\n", text) << std::flush; }

void Report::Row(std::string_view what, const std::string& value, double number, std::optional<Aim> aim) {
  std::string verdict;
  if (aim) {
    const bool isMissed = number < aim->Lowest || number > aim->Highest;
    verdict = fmt::format("  aim {:g} to {:g}{}", aim->Lowest, aim->Highest, isMissed ? "  MISSED" : "");
    _isBroken |= isMissed && aim->MustHold;
  }
  std::cout << fmt::format("  {:52} {:>16}{}\n", what, value, verdict) << std::flush;
}

void Report::Row(std::string_view what, double number, std::optional<Aim> aim) {
  Row(what, fmt::format("{:.1f}", number), number, aim);
}

void Report::Share(std::string_view what, double part, double of, std::optional<Aim> aim) {
  const double share = part / std::max(of, 1.0);
  const double error = std::sqrt(std::max(share * (1 - share), 0.0) / std::max(of, 1.0));
  Row(what, fmt::format("{:.1f} ± {:.1f} %", 100 * share, 100 * error), 100 * share, aim);
}

void Report::Average(std::string_view what, const std::vector<double>& values, std::optional<Aim> aim) {
  double sum = 0;
  double squares = 0;
  for (const double value : values) sum += value, squares += value * value;
  const auto count = static_cast<double>(values.size());
  const double average = sum / count;
  const double error = std::sqrt(std::max(squares / count - average * average, 0.0) / count);
  Row(what, fmt::format("{:+.2f} ± {:.2f}", average, error), average, aim);
}

}  // namespace app
