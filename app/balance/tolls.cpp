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

constexpr double HighestLeap = 3.5;  // from one toll to the next; a greater one would look like a wall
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

// Replaces the tolls in the file, and leaves the rest of it as it is.
void WriteTolls(const std::string& file, const Tolls& tolls) {
  std::string text = platform::ReadFile(file);
  std::size_t at = 0;
  for (const double toll : tolls) {
    at = text.find(Cost, at) + Cost.size();
    text.replace(at, text.find_first_not_of("0123456789", at) - at, std::to_string(ToThreeDigits(toll)));
  }
  std::ofstream(file) << text;
}

// Tolls go on rising after the stage that clears the world, because the dynamic difficulty compares a player's income
// with the tolls two stages ahead, and because players may go on for some stages. The last toll can't be paid, because
// the last stage repeats for ever.
void SetTollsBeyondTheEnd(Tolls& tolls) {
  constexpr double unpayable = 2'000'000'000;
  for (std::size_t i = Stages; i < tolls.size(); ++i) {
    const double growth = i < 12 ? 1.6 : i < 20 ? 1.35 : 1.7;
    tolls[i] = std::min(growth * tolls[i - 1], unpayable);
  }
  tolls.back() = unpayable;
}

// How much the odds of losing in this stage lie above the aim, as a logarithm. It is smaller where only few runs were
// lost, because that may be chance.
double Excess(const std::vector<RunRecord>& runs, std::size_t stage, double aim) {
  constexpr double caution = 10;
  const Share lost = LostIn(runs, static_cast<int>(stage));
  const double expected = lost.Of * aim / 100;
  return (lost.Part - expected) / (expected * (1 - aim / 100) + caution);
}

void Tune(const Laboratory& lab, const Laboratory::World& world) {
  constexpr int rounds = 10, runs = 400;
  const Aims& aims = world.Index == 0 ? FirstWorlds : LaterWorlds;
  Tolls tolls = ReadTolls(world.File);
  for (int round = 1; round <= rounds; ++round) {
    // Only greedy players are simulated, because those who plan ahead take much longer.
    const auto played = lab.Play(world, {.Kind = PlayerKind::Greedy}, runs, static_cast<std::uint32_t>(runs * round));
    for (std::size_t stage = 0; stage < Stages; ++stage) {
      // The steps get smaller from round to round, so that chance changes less at the end.
      const double step = -Excess(played, stage, aims.GreedyLosses[stage]) / std::max(3, round);
      tolls[stage] *= std::exp(std::clamp(step, -0.5, 0.35));
      if (stage > 0) tolls[stage] = std::clamp(tolls[stage], 1.1 * tolls[stage - 1], HighestLeap * tolls[stage - 1]);
    }
    SetTollsBeyondTheEnd(tolls);
    WriteTolls(world.File, tolls);
    std::cout << fmt::format("{}, round {} of {}: greedy {:.0f}% won, tolls", world.Name, round, rounds,
                             Won(played).Percent());
    for (std::size_t stage = 0; stage < Stages; ++stage) std::cout << ' ' << ToThreeDigits(tolls[stage]);
    std::cout << std::endl;
  }
}

}  // namespace

void TuneTolls(const Laboratory& lab) {
  for (const Laboratory::World& world : lab.Worlds()) Tune(lab, world);
}

}  // namespace app
