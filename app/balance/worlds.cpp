#include <fmt/format.h>

#include <algorithm>
#include <ranges>

#include "app/balance/laboratory.h"
#include "app/balance/measures.h"
#include "app/balance/report.h"
#include "engine/config/worlds/hero_metadata.h"
#include "simulation/crossroads.h"

namespace app {

using namespace engine;
using enum PlayerKind;

namespace {

// How close each stage of a world is to those who come to it.
void TellHowCloseStagesAre(const std::vector<RunRecord>& runs, Report& report) {
  std::string paid, close, doubtful, spare, least, quarter, median, most;
  for (std::size_t stage = 0; stage < 10; ++stage) {
    double payers = 0;
    double closeOnes = 0;
    double doubtfulOnes = 0;
    double spins = 0;
    std::vector<double> tolls = {0};
    for (const RunRecord& run : runs) {
      if (run.Stages.size() <= stage) continue;
      const auto& [spinsToSpare, gathered, leastHope] = run.Stages[stage];
      tolls.push_back(gathered);
      doubtfulOnes += leastHope < 0.85;
      if (std::cmp_less_equal(run.StagesCompleted, stage)) continue;
      ++payers;
      closeOnes += spinsToSpare <= 1;
      spins += spinsToSpare;
    }
    std::ranges::sort(tolls);
    paid += fmt::format(" {:4.0f}", PercentWhoPay(runs, static_cast<int>(stage)));
    close += fmt::format(" {:4.0f}", 100 * closeOnes / std::max(payers, 1.0));
    doubtful += fmt::format(" {:4.0f}", 100 * doubtfulOnes / std::max(static_cast<double>(tolls.size()) - 1, 1.0));
    spare += fmt::format(" {:4.1f}", spins / std::max(payers, 1.0));
    least += fmt::format(" {:4.1f}", tolls[tolls.size() / 10]);
    quarter += fmt::format(" {:4.1f}", tolls[tolls.size() / 4]);
    median += fmt::format(" {:4.1f}", tolls[tolls.size() / 2]);
    most += fmt::format(" {:4.1f}", tolls[tolls.size() * 9 / 10]);
  }
  report.Row("  % of them who pay, stage by stage", paid, 0);
  report.Row("  % of these with the last spin or the one before", close, 0);
  report.Row("  % of all in doubt before one of the last two", doubtful, 0);
  report.Row("  spins to spare", spare, 0);
  report.Row("  tolls that all spins would gather, to the poorest tenth", least, 0);
  report.Row("  to the poorest quarter", quarter, 0);
  report.Row("  to half of them", median, 0);
  report.Row("  and to the richest", most, 0);
}

std::string NameOf(HeroType hero, int world) {
  constexpr const char* Ordinals[] = {"first", "second", "third"};
  return fmt::format("{}'s {} world", platform::ToString(hero), Ordinals[world]);
}

}  // namespace

void MeasureWorlds(Laboratory& lab, Report& report) {
  report.Title("Worlds that are cleared, by who takes anything, who takes what looks best, and who thinks ahead");
  struct Player {
    PlayerKind Kind;
    const char* Name;
    int Runs;
    Aim Aims[2];
  };
  // People do better than who thinks ahead here, above all at the bosses, and should lose a first world about once,
  // and the others two or three times.
  const Player players[] = {{Random, "random", 400, {{0, 5}, {0, 3}}},
                            {Greedy, "greedy", 1600, {{1, 8}, {1, 8}}},
                            {Ahead, "ahead", 800, {{25, 40}, {10, 25}}}};
  double fair = 0;
  double paid = 0;
  for (const auto& [kind, name, runs, aims] : players) {
    for (const auto& [hero, record] : lab.Content().Heroes()) {
      for (int world = 0; world < std::ssize(record->WorldIds); ++world) {
        const auto played =
            lab.Play(runs, {.Hero = hero, .World = world, .Habits = {.Kind = kind, .DoesJudgeLastSpins = true}});
        report.Share(fmt::format("{}, {}", name, NameOf(hero, world)), Wins(played), static_cast<double>(played.size()),
                     aims[std::min(world, 1)]);
        if (kind != Random) TellHowCloseStagesAre(played, report);
        for (const RunRecord& run : played) fair += run.FairlyPaid, paid += run.ActuallyPaid;
      }
    }
  }
  // A hundredth for chance.
  report.Row("close last spins won, for each won in fair deals", paid / std::max(fair, 1.0), Aim{0.95, 1.5, true});
}

void MeasureEndless(Laboratory& lab, Report& report) {
  report.Title("How far a cleared world goes on");
  constexpr int limit = 40;
  for (const auto& [hero, record] : lab.Content().Heroes()) {
    for (int world = 0; world < std::ssize(record->WorldIds); ++world) {
      const auto runs =
          lab.Play(120, {.Hero = hero, .World = world, .Habits = {.Kind = Ahead, .StagesBeyondTheLast = limit}});
      std::vector<int> beyond;
      for (const RunRecord& run : runs) {
        if (run.IsWon) beyond.push_back(run.StagesBeyondTheLast);
      }
      std::ranges::sort(beyond);
      const std::string name = NameOf(hero, world);
      report.Row(name + ", stages of half of them", beyond.at(beyond.size() / 2), Aim{8, 15});
      report.Row(name + ", stages of the luckiest", beyond.back(), Aim{5, limit - 1, true});
    }
  }
}

void MeasureStakes(Laboratory& lab, Report& report) {
  report.Title("Worlds that are cleared with higher stakes, by who thinks ahead");
  const std::pair<const char*, Stakes> habits[] = {
      {"never", Stakes::None}, {"for a stage's last spins", Stakes::LastSpins}, {"always", Stakes::Highest}};
  std::map<Stakes, double> wins;
  for (const auto& [name, stakes] : habits) {
    const auto runs = lab.Play(800, {.Habits = {.Kind = Ahead, .Stakes = stakes}});
    report.Share(name, Wins(runs), static_cast<double>(runs.size()));
    wins[stakes] = 100 * Wins(runs) / static_cast<double>(runs.size());
  }
  report.Row("more for a stage's last spins than never", wins[Stakes::LastSpins] - wins[Stakes::None], Aim{1, 10});

  report.Title("Stages that it brings to stake a stage's last spins at once, by who takes what looks best");
  for (const std::string ferry : {"", "Last Ferry"}) {
    std::vector<double> gains[2];  // in stages that are as good as lost without it, and in others
    const auto runs = lab.Repeat(400, [&ferry](TrialEngine& engine, std::uint32_t seed) {
      return TryStakes(engine, {.ExtraSymbol = ferry}, seed);
    });
    for (const StakeTrial& trial : runs | std::views::join) {
      gains[trial.ChanceToPay >= 0.1].push_back(trial.StagesBrought);
    }
    const std::string_view who = ferry.empty() ? "without a Last Ferry" : "with a Last Ferry";
    report.Average(fmt::format("{}, stage nearly lost, {} times", who, gains[0].size()), gains[0]);
    report.Average(fmt::format("{}, other stages, {} times", who, gains[1].size()), gains[1]);
  }
}

}  // namespace app
