#include "app/balance/tolls.h"

#include <fmt/format.h>

#include <cmath>
#include <fstream>
#include <iostream>
#include <string_view>

#include "app/balance/aims.h"
#include "app/balance/worlds.h"

namespace app {

using namespace engine;

namespace {

constexpr double HighestLeap = 3.5;  // to the next toll, since a greater one looks like a wall
constexpr std::string_view Cost = "\"Cost\": ";

using Tolls = std::vector<double>;

Tolls ReadTolls(const std::string& file) {
  const std::string text = platform::ReadFile(file);
  Tolls tolls;
  for (std::size_t at = text.find(Cost); at != std::string::npos; at = text.find(Cost, at + 1))
    tolls.push_back(std::stod(text.substr(at + Cost.size())));
  return tolls;
}

std::int64_t ToThreeDigits(double coins) {
  const double step = std::pow(10, std::max(std::floor(std::log10(coins)) - 2, 0.0));
  return static_cast<std::int64_t>(std::round(coins / step) * step);
}

// The rest of the file stays as it is.
void WriteTolls(const std::string& file, const Tolls& tolls) {
  std::string text = platform::ReadFile(file);
  std::size_t at = 0;
  for (const double toll : tolls) {
    at = text.find(Cost, at) + Cost.size();
    text.replace(at, text.find_first_not_of("0123456789", at) - at, std::to_string(ToThreeDigits(toll)));
  }
  std::ofstream(file) << text;
}

// The dynamic difficulty compares a player's income with the tolls two stages ahead, so those must go on rising, too.
// Whoever goes on has some stages more, and nobody pays the last one, which repeats for ever.
void SetTollsBeyondTheEnd(Tolls& tolls) {
  constexpr double unpayable = 2'000'000'000;
  for (std::size_t i = Stages; i < tolls.size(); ++i) {
    const double growth = i < 12 ? 1.6 : i < 20 ? 1.35 : 1.7;
    tolls[i] = std::min(growth * tolls[i - 1], unpayable);
  }
  tolls.back() = unpayable;
}

double LogOdds(double percent) { return std::log(percent / (100 - percent)); }

// By how much too many are lost in a stage, in no unit. Few visitors tell little.
double Excess(const std::vector<RunRecord>& runs, std::size_t stage, double aim) {
  constexpr double imagined = 4;  // visitors who do as is aimed at
  Share lost = LostIn(runs, static_cast<int>(stage));
  if (lost.Of < 15) return 0;
  lost.Part += imagined * aim / 100, lost.Of += imagined;
  return LogOdds(std::clamp(lost.Percent(), 0.2, 98.0)) - LogOdds(aim);
}

void Tune(const Laboratory& lab, const Laboratory::World& world) {
  constexpr int rounds = 10, roundsWithAll = 2, roundsToAverage = 3;
  constexpr int greedyRuns = 400, aheadRuns = 200;
  constexpr double caution = 0.2;
  const Aims& aims = world.Index == 0 ? FirstWorlds : LaterWorlds;
  Tolls tolls = ReadTolls(world.File), average(tolls.size(), 0.0);
  for (int round = 1; round <= rounds; ++round) {
    const auto firstSeed = static_cast<std::uint32_t>(100'000 * round);
    const auto greedy = lab.Play(world, {.Kind = PlayerKind::Greedy}, greedyRuns, firstSeed);
    // Those who look ahead take long, and only correct what the others have found.
    const bool areAllHeard = round > rounds - roundsWithAll;
    const auto ahead =
        areAllHeard ? lab.Play(world, {.Kind = PlayerKind::Ahead}, aheadRuns, firstSeed) : std::vector<RunRecord>();
    for (std::size_t stage = 0; stage < Stages; ++stage) {
      double excess = Excess(greedy, stage, aims.GreedyLosses[stage]);
      if (areAllHeard) excess = (excess + Excess(ahead, stage, aims.AheadLosses[stage])) / 2;
      tolls[stage] *= std::exp(std::clamp(-caution * excess, -0.5, 0.35));
      if (stage > 0) tolls[stage] = std::clamp(tolls[stage], 1.1 * tolls[stage - 1], HighestLeap * tolls[stage - 1]);
    }
    SetTollsBeyondTheEnd(tolls);
    WriteTolls(world.File, tolls);
    std::cout << fmt::format("{}, round {}: greedy {:.0f}% won, tolls", world.Name, round, Won(greedy).Percent());
    for (std::size_t stage = 0; stage < Stages; ++stage) std::cout << ' ' << ToThreeDigits(tolls[stage]);
    std::cout << std::endl;
    if (round <= rounds - roundsToAverage) continue;
    for (std::size_t i = 0; i < tolls.size(); ++i) average[i] += tolls[i] / roundsToAverage;
  }
  WriteTolls(world.File, average);
}

}  // namespace

void TuneTolls(const Laboratory& lab) {
  for (const Laboratory::World& world : lab.Worlds()) Tune(lab, world);
}

}  // namespace app
