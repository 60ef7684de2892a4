#include <fmt/format.h>

#include <algorithm>
#include <ranges>

#include "app/balance/laboratory.h"
#include "app/balance/measures.h"
#include "app/balance/report.h"
#include "simulation/career.h"

namespace app {

using namespace engine;

namespace {

void TellOpenings(const std::vector<CareerRecord>& careers, Report& report) {
  std::map<std::string, double> runOf;
  double crowded = 0;
  for (const CareerRecord& career : careers) {
    for (std::size_t run = 0; run < career.Openings.size(); ++run) {
      for (const std::string& opened : career.Openings[run]) runOf[opened] += static_cast<double>(run + 1);
      crowded += career.Openings[run].size() > 2;
    }
  }
  const auto count = static_cast<double>(careers.size());
  std::vector<std::pair<double, std::string>> order;
  for (const auto& [opened, run] : runOf) order.emplace_back(run / count, opened);
  std::ranges::sort(order);
  for (const auto& [run, opened] : order) report.Row("run that opens: " + opened, run);
  // Once, since who clears the first world at a go has earned it.
  report.Row("runs that open more than two things", crowded / count, Aim{0, 1.5});
}

void TellHauls(const std::vector<CareerRecord>& careers, Report& report) {
  constexpr std::size_t ofTheFirstDays = 10;
  double hauls = 0;
  double withANewRelic = 0;
  double withALevel = 0;
  for (const CareerRecord& career : careers) {
    for (const HaulRecord& haul : career.Hauls | std::views::take(ofTheFirstDays)) {
      ++hauls;
      withANewRelic += haul.NewRelics > 0;
      withALevel += haul.NewRelics == 0 && haul.NextLevels > 0;
    }
  }
  // The others hold copies for later, and nobody looks twice.
  report.Row("first openings of chests: with a new relic", withANewRelic / hauls, Aim{0.3, 0.5});
  report.Row("first openings of chests: else with a level to take at once", withALevel / hauls, Aim{0.25, 0.5});
}

}  // namespace

void MeasureWeeks(Laboratory& lab, Report& report) {
  report.Title("Sixty days of four runs each, by who takes what looks best; averages");
  constexpr int days = 60;
  const auto careers = lab.Repeat(24, [](TrialEngine& engine, std::uint32_t seed) {
    return Career(engine, {.StagesBeyondTheLast = 30}, seed).Play(days, /*runsADay=*/4);
  });
  TellOpenings(careers, report);
  TellHauls(careers, report);

  const auto average = [&](auto valueOf) {
    double sum = 0;
    for (const CareerRecord& career : careers) sum += static_cast<double>(valueOf(career.Days));
    return sum / static_cast<double>(careers.size());
  };
  using Days = std::vector<DayRecord>;
  const auto seasonsEnd = [](const Days& its) {
    return std::ranges::find_if(its, &DayRecord::IsSeasonDone) - its.begin() + 1;
  };
  report.Row("day on which the season pass is done", average(seasonsEnd), Aim{18, 25});
  // A collection and its medals have to outlast the first evenings.
  const std::tuple<std::size_t, Aim, Aim> collected[] = {
      {1, {25, 40}, {5, 25}}, {7, {10, 30}, {15, 40}}, {30, {0, 10}, {30, 60}}, {60, {0, 5}, {40, 72}}};
  const auto onDay = [&](std::size_t day, int DayRecord::* number) {
    return average([&](const Days& its) { return its[day - 1].*number; });
  };
  for (const auto& [day, locked, medals] : collected) {
    report.Row(fmt::format("day {}: symbols still locked", day), onDay(day, &DayRecord::SymbolsLocked), locked);
    report.Row(fmt::format("day {}: medals of achievements", day), onDay(day, &DayRecord::Medals), medals);
  }
  for (const std::size_t day : {1, 7, 14, 30, 60})
    report.Row(fmt::format("day {}: the player's level", day), onDay(day, &DayRecord::Level));
  for (const std::size_t day : {7, 30, 60}) {
    const auto tell = [&](std::string_view what, double value, std::optional<Aim> aim = {}) {
      report.Row(fmt::format("day {}: {}", day, what), value, aim);
    };
    const double income =
        average([&](const Days& its) { return its[day - 1].FlorinsEarned - its[day - 7].FlorinsEarned; }) / 6;
    tell("florins earned a day", income);
    tell("days of income lying idle", average([&](const Days& its) { return its[day - 1].IdleFlorins; }) / income,
         Aim{0, 2});
    tell("relics with the copies, but not the florins",
         average([&](const Days& its) { return its[day - 1].RelicsShortOfFlorins; }), Aim{0, 6});
    tell("levels of relics", average([&](const Days& its) { return its[day - 1].RelicLevels; }));
  }
}

}  // namespace app
