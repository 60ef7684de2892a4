// Lets simulated players play for weeks, and tells what that says about content.
#include <fmt/format.h>
#include <tbb/global_control.h>

#include <array>
#include <atomic>
#include <cmath>
#include <mutex>
#include <numeric>
#include <ranges>
#include <thread>

#include "app/arguments.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/loading/content_folder.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "engine/module.h"
#include "platform/core/files.h"
#include "simulation/appraisal.h"
#include "simulation/career.h"
#include "simulation/crossroads.h"
#include "simulation/single_run.h"

namespace {

constexpr std::string_view Usage = R"(usage: tools/measure_balance [options]
  --quick        a quarter of the runs: a few minutes on eight cores. For what is rare, the figures are rough
  --only PART    worlds, endless, stakes, relics, worth, questions, symbols, picks, answers or weeks
  --content DIR  other content than the game's, to compare with
  --threads N    as many as there are cores unless given
Fails where an aim is missed that must never be. Runs with the same content come out the same.
)";

using namespace engine;
using enum PlayerKind;

struct Options {
  std::string Content = platform::SourcePath("content");
  int Threads = static_cast<int>(std::thread::hardware_concurrency());
  int Quarters = 4;  // of all runs
  std::optional<std::string> Only;
};

// ---- What is printed

struct Aim {
  double Lowest = 0;
  double Highest = 0;
  bool MustHold = false;
};

class Report {
 public:
  bool IsBroken() const { return _isBroken; }

  void Title(std::string_view text) { Print(fmt::format("\n{}\n", text)); }
  void Row(std::string_view what, const std::string& value, double number, std::optional<Aim> aim = {}) {
    std::string verdict;
    if (aim) {
      const bool isMissed = number < aim->Lowest || number > aim->Highest;
      verdict = fmt::format("  aim {:g} to {:g}{}", aim->Lowest, aim->Highest, isMissed ? "  MISSED" : "");
      _isBroken |= isMissed && aim->MustHold;
    }
    Print(fmt::format("  {:52} {:>16}{}\n", what, value, verdict));
  }
  void Row(std::string_view what, double number, std::optional<Aim> aim = {}) {
    Row(what, fmt::format("{:.1f}", number), number, aim);
  }
  // Of so many.
  void Share(std::string_view what, double part, double of, std::optional<Aim> aim = {}) {
    const double share = part / std::max(of, 1.0);
    const double error = std::sqrt(std::max(share * (1 - share), 0.0) / std::max(of, 1.0));
    Row(what, fmt::format("{:.1f} ± {:.1f} %", 100 * share, 100 * error), 100 * share, aim);
  }
  void Average(std::string_view what, const std::vector<double>& values, std::optional<Aim> aim = {}) {
    double sum = 0;
    double squares = 0;
    for (const double value : values) sum += value, squares += value * value;
    const auto count = static_cast<double>(values.size());
    const double average = sum / count;
    const double error = std::sqrt(std::max(squares / count - average * average, 0.0) / count);
    Row(what, fmt::format("{:+.2f} ± {:.2f}", average, error), average, aim);
  }

 private:
  static void Print(const std::string& text) { std::cout << text << std::flush; }

  bool _isBroken = false;
};

// ---- Many runs on many engines

class Laboratory {
 public:
  explicit Laboratory(Options options) : _options(std::move(options)) {}

  const GameMetadataController& Content() { return _engine.Content(); }
  const GameMetadataInitData& Records() const { return _folder.Data; }
  std::string FileOf(const platform::Object& record) const { return _folder.FileOfRecord.At(&record); }

  // The results in the order of their seeds, so that they don't depend on who was fastest.
  template <class Work>
  auto Repeat(int times, Work work) {
    std::vector<std::invoke_result_t<Work&, TrialEngine&, std::uint32_t>> results(
        static_cast<std::size_t>(times * _options.Quarters / 4));
    std::atomic<std::size_t> next = 0;
    std::exception_ptr failure;
    std::mutex guard;
    const auto takeTurns = [&] {
      try {
        // An engine stays on its thread, and has its own content: some of that is worked out when it is first read.
        TrialEngine engine(ContentFolder::Read(_options.Content).Data);
        for (std::size_t i = next++; i < results.size(); i = next++) {
          results[i] = work(engine, static_cast<std::uint32_t>(i + 1));
        }
      } catch (...) {
        const std::lock_guard lock(guard);
        failure = std::current_exception();
        next = results.size();
      }
    };
    std::vector<std::jthread> workers;
    for (int i = 0; i < _options.Threads; ++i) workers.emplace_back(takeTurns);
    workers.clear();
    if (failure) std::rethrow_exception(failure);
    return results;
  }

  std::vector<RunRecord> Play(int times, const RunSetUp& setUp) {
    return Repeat(times, [&](TrialEngine& engine, std::uint32_t seed) { return PlaySingleRun(engine, setUp, seed); });
  }

 private:
  Options _options;
  ContentFolder _folder = ContentFolder::Read(_options.Content);
  TrialEngine _engine{_folder.Data};
};

double Wins(const std::vector<RunRecord>& runs) {
  return static_cast<double>(std::ranges::count_if(runs, &RunRecord::IsWon));
}

// Of those who come to a stage, which is counted from 0.
double PercentWhoPay(const std::vector<RunRecord>& runs, int stage) {
  const auto came = std::ranges::count_if(runs, [&](const auto& run) { return run.StagesCompleted >= stage; });
  const auto paid = std::ranges::count_if(runs, [&](const auto& run) { return run.StagesCompleted > stage; });
  return 100.0 * static_cast<double>(paid) / static_cast<double>(std::max<std::ptrdiff_t>(came, 1));
}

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

// ---- The parts

void MeasureWorlds(Laboratory& lab, Report& report) {
  report.Title("Worlds that are cleared, by who takes anything, who takes what looks best, and who thinks ahead");
  struct Player {
    PlayerKind Kind;
    const char* Name;
    int Runs;
    Aim Aims[2];
  };
  // People do better than who thinks ahead here, above all at the bosses, and should lose a first world about once.
  const Player players[] = {{Random, "random", 400, {{0, 5}, {0, 3}}},
                            {Greedy, "greedy", 1600, {{1, 8}, {1, 8}}},
                            {Ahead, "ahead", 800, {{25, 40}, {20, 35}}}};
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

void MeasureRelics(Laboratory& lab, Report& report) {
  report.Title("Relics that are used by hand every four spins, or not at all, by who takes what looks best");
  for (const auto& [id, relic] : lab.Content().Relics()) {
    if (!CanBeManuallyActivated(*relic)) continue;
    double wins[2] = {};
    for (const bool isUsed : {false, true}) {
      const auto runs =
          lab.Play(1200, {.Habits = {.Kind = Greedy, .SpinsBetweenUses = isUsed ? 4 : 0}, .OnlyRelic = relic->Name});
      wins[isUsed] = 100 * Wins(runs) / static_cast<double>(runs.size());
    }
    report.Row(relic->Name, fmt::format("{:.1f} / {:.1f} %", wins[1], wins[0]), wins[1] - wins[0], Aim{0, 20});
  }

  report.Title("Stages that a relic brings, by the stages behind when it is chosen, by who takes what looks best");
  std::map<std::pair<int, std::string>, std::vector<double>> gains;
  for (const auto& [hero, record] : lab.Content().Heroes()) {
    const auto runs = lab.Repeat(
        400, [hero](TrialEngine& engine, std::uint32_t seed) { return TryRelics(engine, {.Hero = hero}, seed); });
    for (const RelicTrial& trial : runs | std::views::join) {
      const auto relic = lab.Content().GetRelicById(trial.Relic);
      gains[{trial.StagesBehind, ""}].push_back(trial.StagesBrought);
      gains[{trial.StagesBehind, relic->Name}].push_back(trial.StagesBrought);
    }
  }
  for (const auto& [choice, brought] : gains) {
    const auto& [stages, relic] = choice;
    report.Average(fmt::format("{}: {}", stages, relic.empty() ? "any" : relic), brought);
  }
}

// Whoever takes the rarest should do well by it, without any partners.
void MeasureWorth(Laboratory& lab, Report& report) {
  const std::vector<int> stages = {1, 4, 7};
  using Gains = std::map<int, std::vector<double>>;  // in percent, by the stage
  std::map<RarityType, std::map<std::string, Gains>> symbols;
  for (const auto& [hero, record] : lab.Content().Heroes()) {
    const auto runs = lab.Repeat(
        80, [&](auto& engine, std::uint32_t seed) { return AppraiseSymbols(engine, {.Hero = hero}, stages, seed); });
    for (const auto& [stage, appraisal] : runs | std::views::join) {
      std::vector<double> ofCommonOnes;
      for (const auto& [id, gain] : appraisal.GainWith) {
        if (lab.Content().GetSymbolById(id)->Rarity == RarityType::Common) ofCommonOnes.push_back(gain);
      }
      const double usual = std::max(std::accumulate(ofCommonOnes.begin(), ofCommonOnes.end(), 0.0), 1.0) /
                           static_cast<double>(ofCommonOnes.size());
      const auto note = [&](RarityType rarity, const std::string& name, double gain) {
        symbols[rarity][name][stage].push_back(100 * (gain / usual - 1));
      };
      note(RarityType::Common, " none at all", appraisal.GainWithout);
      for (const auto& [id, gain] : appraisal.GainWith) {
        const auto symbol = lab.Content().GetSymbolById(id);
        note(symbol->Rarity, symbol->Name, gain);
        note(symbol->Rarity, " all of them", gain);
      }
    }
  }
  report.Title("% more coins that a new symbol brings than a Common one, in the second, fifth and eighth stage");
  for (const auto& [rarity, ofRarity] : symbols) {
    for (const auto& [name, gains] : ofRarity) {
      std::string averages;
      for (const auto& [stage, values] : gains) {
        const double sum = std::accumulate(values.begin(), values.end(), 0.0);
        averages += fmt::format(" {:+.1f}", sum / static_cast<double>(values.size()));
      }
      report.Row(fmt::format("{}: {}", platform::ToString(rarity), name), averages, 0);
    }
  }
}

// A pick is a question as long as its answer isn't written on the cards' frames.
void MeasureQuestions(Laboratory& lab, Report& report) {
  report.Title("What a pick of symbols asks, in a stage's first pick, by who thinks ahead");
  std::map<int, std::vector<PickAppraisal>> picks;
  for (const auto& [hero, record] : lab.Content().Heroes()) {
    const RunSetUp setUp{.Hero = hero, .Habits = {.Kind = Ahead}};
    const auto runs = lab.Repeat(
        400, [&](auto& engine, std::uint32_t seed) { return AppraisePicks(engine, setUp, {0, 2, 4, 6, 8}, seed); });
    for (const auto& [stage, pick] : runs | std::views::join) picks[stage].push_back(pick);
  }
  for (const auto& [stage, ofStage] : picks) {
    double mixed = 0, decidedByRarity = 0, close = 0, real = 0, idle = 0, brought = 0;
    for (const auto& [without, offers] : ofStage) {
      const RarityType rarest = std::ranges::max(offers, {}, &PickAppraisal::Offer::Rarity).Rarity;
      const auto ofRarest = std::ranges::count(offers, rarest, &PickAppraisal::Offer::Rarity);
      mixed += std::cmp_less(ofRarest, offers.size());
      decidedByRarity += std::cmp_less(ofRarest, offers.size()) && offers[0].Rarity == rarest;
      const double best = offers[0].Gain - without;
      close += offers[1].Gain - without >= best * 2 / 3;
      real += offers[1].Gain >= 1.02 * without;
      idle += best < 0.02 * without;
      brought += 100 * best / without;
    }
    const auto count = static_cast<double>(ofStage.size());
    const std::string name = fmt::format("stage {}", stage + 1);
    report.Share(name + ": the rarest is the best", decidedByRarity, mixed, Aim{35, 70});
    report.Share(name + ": the second best brings two thirds of that", close, count, Aim{40, 100});
    report.Share(name + ": two cards bring 2% more coins", real, count, Aim{50, 100});
    report.Share(name + ": nothing brings 2% more coins", idle, count, Aim{0, 20});
    report.Row(name + ": % more coins that the best brings", brought / count);
  }
}

void MeasurePicks(Laboratory& lab, Report& report) {
  report.Title("Players who pay a stage, with its picks of symbols and without, by who takes what looks best");
  const auto play = [&](const Habits& habits) { return lab.Play(1600, {.Habits = habits}); };
  const auto usual = play({});
  for (int stage = 1; stage < 10; ++stage) {
    const double with = PercentWhoPay(usual, stage);
    const double without = PercentWhoPay(play({.StageWithoutPicks = stage}), stage);
    report.Row(fmt::format("stage {}", stage + 1), fmt::format("{:.0f} / {:.0f} %", with, without), without);
  }

  report.Title("Symbols on offer after seven stages, by luck: Common, Rare, Epic and Legendary");
  std::map<int, std::array<double, 4>> offers;
  for (const auto& run : lab.Repeat(400, [](auto& engine, auto seed) { return TryLuck(engine, {}, seed); })) {
    for (const auto& [luck, rarities] : run) {
      for (const RarityType rarity : rarities) ++offers[luck][static_cast<std::size_t>(rarity)];
    }
  }
  for (const auto& [luck, counts] : offers) {
    const double percent = (counts[0] + counts[1] + counts[2] + counts[3]) / 100;
    report.Row(fmt::format("×{}", luck),
               fmt::format("{:.0f} / {:.0f} / {:.0f} / {:.0f} %", counts[0] / percent, counts[1] / percent,
                           counts[2] / percent, counts[3] / percent),
               counts[0] / percent);
  }

  report.Title("Stages that it brings to skip picks of nothing but Common symbols");
  for (const int patience : {1, 2, 4, 100}) {
    const auto patient = play({.Patience = patience});
    std::vector<double> gains;
    for (std::size_t i = 0; i < usual.size(); ++i) {
      gains.push_back(patient[i].StagesCompleted - usual[i].StagesCompleted);
    }
    report.Average(fmt::format("at most {} in a row", patience), gains);
  }
}

void MeasureSymbols(Laboratory& lab, Report& report) {
  report.Title("How often a symbol is the best of those on offer, to who thinks ahead");
  std::map<std::string, std::pair<double, double>> bestOf;  // and of how many
  int latePicks = 0;
  int poorPicks = 0;
  for (const auto& [hero, record] : lab.Content().Heroes()) {
    for (const RunRecord& run : lab.Play(400, {.Hero = hero, .Habits = {.Kind = Ahead}})) {
      for (const auto& [symbol, isBest] : run.Offers) {
        bestOf[symbol].first += isBest;
        ++bestOf[symbol].second;
      }
      latePicks += run.LatePicks;
      poorPicks += run.PoorLatePicks;
    }
  }
  report.Share("late picks of nothing but plain Common symbols", poorPicks, latePicks, Aim{0, 10});
  for (const auto& symbol : lab.Records().Symbols) {
    if (!bestOf.contains(symbol->Name)) continue;
    // Hardly anything compares with a Legendary one, which is why they are rare.
    const double highest = symbol->Rarity == RarityType::Legendary ? 100 : 90;
    report.Share(symbol->Name, bestOf[symbol->Name].first, bestOf[symbol->Name].second, Aim{2, highest, true});
  }
}

void MeasureAnswers(Laboratory& lab, Report& report) {
  report.Title(
      "Stages that an answer brings, against the other answers to the same question, by who takes what looks best");
  std::map<std::pair<std::string, std::int32_t>, std::vector<double>> answers;
  for (const auto& [hero, record] : lab.Content().Heroes()) {
    const auto runs = lab.Repeat(800, [hero](TrialEngine& engine, std::uint32_t seed) {
      return TryAllAnswers(engine, {.Hero = hero, .Habits = {.DoesReroll = true}}, seed);
    });
    for (const AnswerTrial& trial : runs | std::views::join) {
      const std::string question = lab.FileOf(*lab.Content().GetQuestionMarkEventById(trial.Question));
      double all = 0;
      for (const auto& [answer, stages] : trial.StagesByAnswer) all += stages;
      const auto others = static_cast<double>(trial.StagesByAnswer.size() - 1);
      for (const auto& [answer, stages] : trial.StagesByAnswer) {
        answers[{question, answer}].push_back(stages - (all - stages) / others);
      }
    }
  }
  for (const auto& [answer, gains] : answers) {
    report.Average(fmt::format("{} {}, {} times", answer.first, answer.second + 1, gains.size()), gains,
                   Aim{-0.3, 0.3});
  }
}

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

void MeasureWeeks(Laboratory& lab, Report& report) {
  report.Title("Sixty days of four runs each, by who takes what looks best; averages");
  constexpr int days = 60;
  const auto careers = lab.Repeat(24, [](TrialEngine& engine, std::uint32_t seed) {
    return Career(engine, {.StagesBeyondTheLast = 30}, seed).Play(days, /*runsADay=*/4);
  });
  TellOpenings(careers, report);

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
  for (const std::size_t day : {7, 30, 60}) {
    const auto tell = [&](std::string_view what, double value, std::optional<Aim> aim = {}) {
      report.Row(fmt::format("day {}: {}", day, what), value, aim);
    };
    const double income =
        average([&](const Days& its) { return its[day - 1].FlorinsEarned - its[day - 7].FlorinsEarned; }) / 6;
    tell("florins earned a day", income);
    tell("days of income lying idle", average([&](const Days& its) { return its[day - 1].IdleFlorins; }) / income,
         Aim{0, 2});
    tell("levels of relics", average([&](const Days& its) { return its[day - 1].RelicLevels; }));
  }
}

// ---- The program

void Measure(const app::Arguments& arguments) {
  Options options;
  options.Content = arguments.Text("--content").value_or(options.Content);
  options.Threads = std::max(arguments.Number("--threads").value_or(options.Threads), 1);
  options.Only = arguments.Text("--only");
  if (arguments.Has("--quick")) options.Quarters = 1;

  RegisterTypes();
  // Engines that try seeds out for their spins do so on their own thread.
  const tbb::global_control oneThreadEach(tbb::global_control::max_allowed_parallelism, 1);
  Laboratory lab(options);
  Report report;
  const std::pair<std::string_view, void (*)(Laboratory&, Report&)> parts[] = {
      {"worlds", MeasureWorlds},   {"endless", MeasureEndless}, {"stakes", MeasureStakes},
      {"relics", MeasureRelics},   {"worth", MeasureWorth},     {"questions", MeasureQuestions},
      {"symbols", MeasureSymbols}, {"picks", MeasurePicks},     {"answers", MeasureAnswers},
      {"weeks", MeasureWeeks}};
  bool isKnown = false;
  for (const auto& [name, measure] : parts) {
    if (options.Only && *options.Only != name) continue;
    isKnown = true;
    measure(lab, report);
  }
  if (!isKnown) throw app::WrongUsage();
  if (report.IsBroken()) throw platform::Exception("An aim is missed that must never be");
}

}  // namespace

int main(int count, char** words) {
  return app::Run(Usage, std::span(words, static_cast<std::size_t>(count)).subspan(1), {"--quick"},
                  {"--only", "--content", "--threads"}, Measure);
}
