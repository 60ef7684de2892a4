#include "app/balance/laboratory.h"

#include <fmt/format.h>

#include <algorithm>

namespace app {

using engine::RunRecord;

double Wins(const std::vector<RunRecord>& runs) {
  return static_cast<double>(std::ranges::count_if(runs, &RunRecord::IsWon));
}

double PercentWhoPay(const std::vector<RunRecord>& runs, int stage) {
  const auto came = std::ranges::count_if(runs, [&](const auto& run) { return run.StagesCompleted >= stage; });
  const auto paid = std::ranges::count_if(runs, [&](const auto& run) { return run.StagesCompleted > stage; });
  return 100.0 * static_cast<double>(paid) / static_cast<double>(std::max<std::ptrdiff_t>(came, 1));
}

std::string NameOf(engine::HeroType hero, int world) {
  constexpr const char* Ordinals[] = {"first", "second", "third"};
  return fmt::format("{}'s {} world", platform::ToString(hero), Ordinals[world]);
}

}  // namespace app
