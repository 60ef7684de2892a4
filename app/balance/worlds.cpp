#include "app/balance/worlds.h"

#include <fmt/format.h>

#include <iostream>
#include <map>

#include "app/balance/aims.h"

namespace app {

using namespace engine;

namespace {

constexpr double Doubt = 2;  // a difference of fewer standard errors may be chance

class Table {
 public:
  void Print(const Laboratory::World& world, const char* player, const std::vector<RunRecord>& runs, const Range* aim) {
    const Share won = Won(runs);
    double cleared = 0;
    std::string losses;
    for (const RunRecord& run : runs) cleared += run.StagesCompleted / won.Of;
    for (int stage = 0; stage < int{Stages}; ++stage) losses += fmt::format("{:4.0f}", LostIn(runs, stage).Percent());
    std::cout << fmt::format("{:20} {:7} {:5.1f} ± {:3.1f}  {:9} {:7.1f}   {}", world.Name, player, won.Percent(),
                             won.Error(), aim ? fmt::format("{:g} to {:g}", aim->Lowest, aim->Highest) : "", cleared,
                             losses);
    if (aim) {
      Judge(won.Percent() > aim->Lowest - Doubt * won.Error() && won.Percent() < aim->Highest + Doubt * won.Error(),
            "runs won");
      Judge(DoesDangerRise(runs), "danger falls");
    }
    std::cout << std::endl;
  }

  // Groups last spins by how many percent of all fair deals would have paid the stage.
  void PrintLastSpins(const char* player, const std::vector<RunRecord::LastSpin>& spins) {
    constexpr double kinds[] = {0, 0.1, 0.4, 0.7, 0.9, 1};
    for (std::size_t i = 1; i < std::size(kinds); ++i) {
      Share won;
      double fair = 0;
      for (const auto& spin : spins) {
        if (spin.Chance <= kinds[i - 1] || spin.Chance > kinds[i]) continue;
        ++won.Of, won.Part += spin.IsPaid, fair += spin.Chance;
      }
      const double aim = Share{fair, won.Of}.Percent();
      std::cout << fmt::format("last spins, {:2.0f} to {:3.0f}% {:7} {:5.1f} ± {:3.1f}  {:.1f} at least, of {:.0f}",
                               100 * kinds[i - 1], 100 * kinds[i], player, won.Percent(), won.Error(), aim, won.Of);
      Judge(won.Percent() > aim - Doubt * won.Error(), "less than by fair dice");
      std::cout << std::endl;
    }
  }

  bool SumUp() const {
    std::cout << (_missed ? fmt::format("{} of {} aims are missed.", _missed, _judged)
                          : fmt::format("All {} aims are met.", _judged))
              << std::endl;
    return _missed == 0;
  }

 private:
  static bool DoesDangerRise(const std::vector<RunRecord>& runs) {
    for (int stage = 1; stage < int{Stages}; ++stage) {
      const Share before = LostIn(runs, stage - 1), here = LostIn(runs, stage);
      const double doubt = Doubt * std::hypot(before.Error(), here.Error());
      if (here.Percent() < before.Percent() - MostReliefInAStage - doubt) return false;
    }
    return true;
  }

  void Judge(bool isMet, std::string_view what) {
    ++_judged;
    if (isMet) return;
    ++_missed;
    std::cout << "  MISSED: " << what;
  }

  int _judged = 0;
  int _missed = 0;
};

}  // namespace

Share Won(const std::vector<RunRecord>& runs) {
  return {static_cast<double>(std::ranges::count_if(runs, &RunRecord::IsWon)), static_cast<double>(runs.size())};
}

Share LostIn(const std::vector<RunRecord>& runs, int stage) {
  const auto countFrom = [&](int least) {
    return static_cast<double>(
        std::ranges::count_if(runs, [=](const auto& it) { return it.StagesCompleted >= least; }));
  };
  const double came = countFrom(stage);
  return {came - countFrom(stage + 1), came};
}

bool MeasureWorlds(const Laboratory& lab, bool isQuick) {
  struct Player {
    const char* Name;
    PlayerKind Kind;
    int Runs;
    Range Aims::* Wins;  // not set if there is no aim
  };
  constexpr Player players[] = {{"random", PlayerKind::Random, 400, nullptr},
                                {"greedy", PlayerKind::Greedy, 2400, &Aims::GreedyWins},
                                {"ahead", PlayerKind::Ahead, 1200, &Aims::AheadWins}};
  std::cout << "                              % of runs           stages   % of those who come to a stage,\n"
               "world                player   won         aim     cleared  who are lost in it, from 1 to 10\n";
  Table table;
  std::map<const char*, std::vector<RunRecord::LastSpin>> lastSpins;
  for (const Laboratory::World& world : lab.Worlds()) {
    const Aims& aims = world.Index == 0 ? FirstWorlds : LaterWorlds;
    for (const auto& [name, kind, runs, wins] : players) {
      const auto played =
          lab.Play(world, {.Kind = kind, .DoesJudgeLastSpins = wins != nullptr}, isQuick ? runs / 4 : runs);
      table.Print(world, name, played, wins ? &(aims.*wins) : nullptr);
      for (const RunRecord& run : played) std::ranges::copy(run.LastSpins, std::back_inserter(lastSpins[name]));
    }
  }
  for (const auto& [name, kind, runs, wins] : players) {
    if (wins) table.PrintLastSpins(name, lastSpins[name]);
  }
  return table.SumUp();
}

}  // namespace app
