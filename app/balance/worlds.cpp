#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <ranges>
#include <set>

#include "app/balance/laboratory.h"
#include "app/balance/measures.h"
#include "app/balance/report.h"
#include "engine/config/worlds/hero_metadata.h"
#include "simulation/career.h"
#include "simulation/crossroads.h"

namespace app {

using namespace engine;
using enum PlayerKind;

namespace {

constexpr const char* Again = "StartingHero's first world again";

// Times what a simulated player does: whoever has cleared a world has learned.
constexpr double ClearersEarn = 1.3;

struct Visit {
  StageRecord Stage;
  bool IsPaid = false;
  int SparedBefore = 0;  // spins of the stage before
};

std::vector<Visit> VisitsTo(std::size_t stage, const std::vector<RunRecord>& runs) {
  std::vector<Visit> visits;
  for (const RunRecord& run : runs) {
    if (run.Stages.size() <= stage) continue;
    visits.push_back({.Stage = run.Stages[stage],
                      .IsPaid = std::cmp_greater(run.StagesCompleted, stage),
                      .SparedBefore = stage == 0 ? 0 : run.Stages[stage - 1].SpinsToSpare});
  }
  return visits;
}

// Of those visits that are meant.
double Percent(const std::vector<Visit>& visits, auto isMeant, auto isSo) {
  auto meant = visits | std::views::filter(isMeant);
  return 100 * static_cast<double>(std::ranges::count_if(meant, isSo)) /
         std::max(static_cast<double>(std::ranges::distance(meant)), 1.0);
}

// What so large a part of all doesn't exceed.
double Quantile(const std::vector<Visit>& visits, double part, double StageRecord::* figure) {
  std::vector<double> figures = {0};
  for (const Visit& visit : visits) figures.push_back(visit.Stage.*figure);
  std::ranges::sort(figures);
  return figures[static_cast<std::size_t>(part * static_cast<double>(figures.size()))];
}

// On a full board a card only takes another's place, and soon every page of them is skipped.
void TellHowManyPicksAreDull(const std::vector<RunRecord>& runs, Report& report) {
  std::map<int, std::vector<double>> bestCards;
  for (const auto& [stage, ofRun] : runs | std::views::transform(&RunRecord::BestCards) | std::views::join) {
    std::ranges::copy(ofRun, std::back_inserter(bestCards[stage]));
  }
  for (const int percent : {2, 8}) {
    std::string row;
    for (const auto& [stage, growths] : bestCards) {
      const auto dull = std::ranges::count_if(growths, [&](double growth) { return growth < 0.01 * percent; });
      row += fmt::format(" {:4.0f}", 100.0 * static_cast<double>(dull) / static_cast<double>(growths.size()));
    }
    report.Row(fmt::format("  % of picks in which no card adds {}% to the next spin", percent), row, 0);
  }
}

// A visit should be felt, and leave something to fear.
void TellWhatStallsBring(const std::vector<RunRecord>& runs, Report& report) {
  using Gain = RunRecord::Gain;
  const auto tell = [&](std::string_view what, std::vector<Gain> RunRecord::* gains, double Gain::* figure,
                        double part = 0.5) {
    std::string row;
    for (int stage = 1; stage <= 10; ++stage) {
      std::vector<double> figures;
      for (const Gain& gain : runs | std::views::transform(gains) | std::views::join) {
        if (gain.StagesBehind == stage) figures.push_back(gain.*figure);
      }
      std::ranges::sort(figures);
      const auto at = static_cast<std::size_t>(part * static_cast<double>(figures.size()));
      row += figures.empty() ? "    -" : fmt::format(" {:4.{}f}", figures[at], figures[at] < 10 ? 2 : 0);
    }
    report.Row(what, row, 0);
  };
  tell("  a pick multiplies a spin by, after each stage", &RunRecord::Picks, &Gain::Growth);
  tell("  a visit to the stall by", &RunRecord::StallVisits, &Gain::Growth);
  tell("  to the luckiest tenth", &RunRecord::StallVisits, &Gain::Growth, 0.9);
  tell("  things bought there", &RunRecord::StallVisits, &Gain::Purchases);
  tell("  marks to spend", &RunRecord::StallVisits, &Gain::Marks);
}

// How close each stage of a world is to those who come to it.
void TellHowCloseStagesAre(const std::vector<RunRecord>& runs, Report& report) {
  const auto tell = [&](std::string_view what, int decimals, auto figureOf) {
    std::string row;
    for (std::size_t stage = 0; stage < 10; ++stage) {
      row += fmt::format(" {:4.{}f}", figureOf(VisitsTo(stage, runs)), decimals);
    }
    report.Row(what, row, 0);
  };
  using Visits = std::vector<Visit>;
  const auto all = [](const Visit&) { return true; };
  const auto isPaid = [](const Visit& it) { return it.IsPaid; };
  tell("  % of them who pay, stage by stage", 0, [&](const Visits& its) { return Percent(its, all, isPaid); });
  tell("  % of those who had spared two spins or more before", 0,
       [&](const Visits& its) { return Percent(its, [](const Visit& it) { return it.SparedBefore >= 2; }, isPaid); });
  tell("  % of payers with the last spin or the one before", 0, [&](const Visits& its) {
    return Percent(its, isPaid, [](const Visit& it) { return it.Stage.SpinsToSpare <= 1; });
  });
  tell("  % of all in doubt before one of the last two", 0,
       [&](const Visits& its) { return Percent(its, all, [](const Visit& it) { return it.Stage.LeastHope < 0.85; }); });
  tell("  % of all without hope while two are left", 0, [&](const Visits& its) {
    return Percent(its, all, [](const Visit& it) { return it.Stage.HopeWithTwo < 0.05; });
  });
  tell("  % of last spins that bring three times the best before", 0, [&](const Visits& its) {
    return Percent(
        its, [](const Visit& it) { return it.Stage.LastLeap > 0; },
        [](const Visit& it) { return it.Stage.LastLeap > 3; });
  });
  const auto mean = [&isPaid](const Visits& its, int StageRecord::* figure) {
    double sum = 0;
    for (const Visit& it : its) sum += it.IsPaid ? it.Stage.*figure : 0;
    return sum / std::max(static_cast<double>(std::ranges::count_if(its, isPaid)), 1.0);
  };
  tell("  spins to spare", 1, [&](const Visits& its) { return mean(its, &StageRecord::SpinsToSpare); });
  tell("  pages to pick from after it", 1, [&](const Visits& its) { return mean(its, &StageRecord::PagesAfter); });
  tell("  % of payers with three of them or more", 0, [&](const Visits& its) {
    return Percent(its, isPaid, [](const Visit& it) { return it.Stage.PagesAfter > 2; });
  });
  tell("  % of all with more than one after a spin before that", 0, [&](const Visits& its) {
    return Percent(its, all, [](const Visit& it) { return it.Stage.PagesAfterASpin > 1; });
  });
  tell("  symbols that the board has no room for", 1,
       [&](const Visits& its) { return mean(its, &StageRecord::Surplus); });
  tell("  tolls that the first spin pays, to half of them", 2,
       [](const Visits& its) { return Quantile(its, 0.5, &StageRecord::FirstSpin); });
  tell("  and the best", 2, [](const Visits& its) { return Quantile(its, 0.5, &StageRecord::BestSpin); });
  const std::pair<const char*, double> parts[] = {{"  tolls that all spins would gather, to the poorest tenth", 0.1},
                                                  {"  to the poorest quarter", 0.25},
                                                  {"  to half of them", 0.5},
                                                  {"  and to the richest", 0.9}};
  for (const auto& [who, part] : parts) {
    tell(who, 1, [part](const Visits& its) { return Quantile(its, part, &StageRecord::Tolls); });
  }
  tell("  share of its coins that one symbol pays, to half of them", 2,
       [](const Visits& its) { return Quantile(its, 0.5, &StageRecord::MostByOne); });
  tell("  and where one is most of it", 2,
       [](const Visits& its) { return Quantile(its, 0.9, &StageRecord::MostByOne); });
}

// From the fourth stage on.
void TellHowOftenOneFears(const std::vector<RunRecord>& runs, Report& report) {
  double stages = 0, feared = 0;
  std::vector<double> fears;
  for (const RunRecord& run : runs) {
    const auto late = run.Stages | std::views::drop(3);
    const auto inDoubt = std::ranges::count_if(late, [](const StageRecord& it) { return it.LeastHope < 0.85; });
    stages += static_cast<double>(std::ranges::distance(late)), feared += static_cast<double>(inDoubt);
    fears.push_back(static_cast<double>(inDoubt));
  }
  report.Share("  stages in doubt before one of their last two spins", feared, stages, Aim{33, 60});
  report.Average("  of them in each run", fears, Aim{2, 5});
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
        if (!lab.IsAskedFor(NameOf(hero, world))) continue;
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

// Whoever has just learned to play owns little, and has met few symbols. People who read their cards win about three
// times as often, and pay the middle stages half a spin earlier.
void MeasureNewcomers(Laboratory& lab, Report& report) {
  report.Title("A newcomer's first run after the tutorial");
  constexpr std::size_t lessons = 2;
  const std::tuple<PlayerKind, const char*, Aim> players[] = {
      {Greedy, "greedy", {1, 15}}, {Ahead, "ahead", {15, 30}}, {Thorough, "thorough", {55, 65}}};
  for (const auto& [kind, name, aim] : players) {
    const auto runs = lab.Repeat(800, [kind](TrialEngine& engine, std::uint32_t seed) {
      const Habits habits = {.Kind = kind, .DoesReroll = true, .DoesJudgeLastSpins = true};
      return Career(engine, habits, seed).Play(/*days=*/1, /*runsADay=*/lessons + 1).Runs.at(lessons);
    });
    report.Share(name, Wins(runs), static_cast<double>(runs.size()), aim);
    TellHowCloseStagesAre(runs, report);
    if (kind != Thorough) continue;
    TellHowManyPicksAreDull(runs, report);
    TellWhatStallsBring(runs, report);
  }
}

// Their relics are what those runs have brought, not one of each kind.
void MeasureNextWorlds(Laboratory& lab, Report& report) {
  report.Title("Worlds that are cleared by who plays well, and has cleared as few as one can before");
  Habits habits = {.Kind = Thorough, .DoesReroll = true, .DoesJudgeLastSpins = true};
  const auto tell = [&](const std::string& world, const std::vector<RunRecord>& runs) {
    report.Share(world, Wins(runs), static_cast<double>(runs.size()), Aim{50, 65});
    TellHowOftenOneFears(runs, report);
    TellHowCloseStagesAre(runs, report);
    TellHowManyPicksAreDull(runs, report);
    TellWhatStallsBring(runs, report);
  };
  if (lab.IsAskedFor(Again)) {
    tell(Again, lab.Repeat(400, [&](TrialEngine& engine, std::uint32_t seed) {
      return Career(engine, habits, seed).PlayAgain();
    }));
  }
  habits.Earns = ClearersEarn;
  // A newcomer begins with the first, and the last is everybody's.
  std::set<platform::Guid> measured = {lab.Content().Heroes().At(HeroType::StartingHero)->WorldIds[0]};
  for (const HeroType hero : {HeroType::StartingHero, HeroType::Knight, HeroType::CrimeWorld}) {
    const auto& worlds = lab.Content().Heroes().At(hero)->WorldIds;
    for (int world = 0; std::cmp_less(world, worlds.size()); ++world) {
      if (!lab.IsAskedFor(NameOf(hero, world))) continue;
      if (!measured.insert(worlds[static_cast<std::size_t>(world)]).second) continue;
      tell(NameOf(hero, world), lab.Repeat(400, [&](TrialEngine& engine, std::uint32_t seed) {
        return Career(engine, habits, seed).PlayFirstTime(hero, world);
      }));
    }
  }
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
      return TryStakes(engine, {.ExtraSymbols = {ferry}}, seed);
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
