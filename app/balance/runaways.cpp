#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <ranges>

#include "app/balance/laboratory.h"
#include "app/balance/measures.h"
#include "app/balance/report.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/spin/game_board_controller.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "simulation/career.h"

namespace app {

using namespace engine;

namespace {

struct Dissected {
  double Tolls = 0;
  std::map<std::string, double> Factors;  // income with / without
};

Dissected Dissect(TrialEngine& engine, HeroType hero, int world, int stages, std::uint32_t seed) {
  const Habits habits = {.Kind = PlayerKind::Ahead, .DoesReroll = true};
  Career(engine, habits, seed).Reach(hero, world);
  engine(engine.Api->SetActiveGameToHeroGame({hero}));
  // so that all come there
  engine.Game().ActiveModifiers.NumericModifiers().ChangeModifierValue(NumericParameterType::StageCurrencyCost, -0.45f);
  RunPlayer player(engine, habits, seed);
  const auto isThere = [&](const IGameInputState& state) {
    return platform::Is<PreSpinInputState>(state) && engine.Game().GameSessionData.StagesCompleted == stages;
  };
  Dissected satchel;
  if (!player.PlayUntil(isThere, stages + 1)) return satchel;
  const StageMetadata& stage = *GetStageMetadata(engine.Context());
  const auto gain = [&](platform::FunctionRef<void(const GameContext&)> change) {
    return engine.GainAfter(change, stage.Spins, 16, 17) + 1;
  };
  const double all = gain([](const GameContext&) {});
  satchel.Tolls = all / static_cast<double>(stage.Cost);
  std::map<std::string, std::vector<InstanceId>> kinds;
  int symbols = 0, boosted = 0;
  for (const Symbol& symbol : engine.Game().Inventory.GetSymbols()) {
    if (symbol.InstanceId <= 0) continue;
    kinds[engine.Content().GetSymbolById(symbol.TypeId())->Name].push_back(symbol.InstanceId);
    ++symbols, boosted += symbol.References.BoosterId().has_value();
  }
  for (const auto& [name, ids] : kinds) {
    satchel.Factors[name] = all / gain([&](const GameContext& context) {
      for (const InstanceId id : ids) context.Container().GetInstance<GameBoardController>().RemoveSymbol(context, id);
    });
  }
  for (const Relic& relic : engine.Game().Inventory.GetRelics()) {
    satchel.Factors["R " + engine.Content().GetRelicById(relic.TypeId())->Name] = all / gain([&](const GameContext& context) {
      std::erase_if(context.Game()->Inventory.Relics(), [&](const auto& it) { return it->InstanceId == relic.InstanceId; });
    });
  }
  satchel.Factors["# symbols"] = symbols;
  satchel.Factors["# boosted"] = 1+boosted;
  return satchel;
}

}  // namespace

void MeasureRunaways(Laboratory& lab, Report& report) {
  const int stages = std::getenv("STAGES") ? std::atoi(std::getenv("STAGES")) : 6;
  const auto ids = {std::pair{HeroType::StartingHero, 1}, std::pair{HeroType::Knight, 0}, std::pair{HeroType::CrimeWorld, 0}};
  std::vector<Dissected> satchels;
  for (const auto& [hero, world] : ids) {
    const std::string name = fmt::format("{} {}", platform::ToString(hero), world + 1);
    if (!lab.IsAskedFor(name)) continue;
    auto some = lab.Repeat(800, [&](TrialEngine& engine, std::uint32_t seed) { return Dissect(engine, hero, world, stages, seed); });
    std::erase_if(some, [](const Dissected& it) { return it.Tolls == 0; });
    std::ranges::sort(some, std::greater(), &Dissected::Tolls);
    report.Title(name);
    for (const double part : {0.0, 0.05, 0.1, 0.25, 0.5, 0.75, 0.9})
      report.Row(fmt::format("top {}", part), fmt::format("{:.2f}", some[static_cast<std::size_t>(part * static_cast<double>(some.size()))].Tolls), 0);
    // normalise by the middle
    std::ranges::copy(some, std::back_inserter(satchels));
  }
  std::ranges::sort(satchels, std::greater(), &Dissected::Tolls);
  struct Sum { double Count = 0, Log = 0, Big = 0; };
  std::map<std::string, std::array<Sum, 2>> sums;
  const std::size_t top = satchels.size() / 6;
  for (std::size_t i = 0; i < satchels.size(); ++i) {
    for (const auto& [name, factor] : satchels[i].Factors) {
      Sum& sum = sums[name][i >= top];
      ++sum.Count, sum.Log += std::log2(std::max(factor, 0.01)), sum.Big += factor > 1.5;
    }
  }
  const double n[2] = {static_cast<double>(top), static_cast<double>(satchels.size() - top)};
  report.Title("who is held by the top sixth / the others, mean log2 factor there / here, share with factor > 1.5");
  std::vector<std::pair<double, std::string>> rows;
  for (const auto& [name, sum] : sums) {
    const double a = sum[0].Log / n[0], b = sum[1].Log / n[1];
    rows.emplace_back(a - b, fmt::format("{:24} held {:3.0f} {:3.0f} %  log2 when held {:5.2f} {:5.2f}  >1.5: {:3.0f} {:3.0f} %", name, 100 * sum[0].Count / n[0], 100 * sum[1].Count / n[1], sum[0].Log / std::max(sum[0].Count, 1.0), sum[1].Log / std::max(sum[1].Count, 1.0), 100 * sum[0].Big / n[0], 100 * sum[1].Big / n[1]));
  }
  std::ranges::sort(rows, std::greater());
  for (std::size_t i = 0; i < std::min<std::size_t>(rows.size(), 45); ++i) report.Row(rows[i].second, rows[i].first);
  report.Title("the best");
  for (std::size_t i = 0; i < std::min<std::size_t>(satchels.size(), 12); ++i) {
    std::vector<std::pair<double, std::string>> best;
    for (const auto& [name, factor] : satchels[i].Factors) best.emplace_back(factor, name);
    std::ranges::sort(best, std::greater());
    std::string row;
    for (std::size_t k = 0; k < std::min<std::size_t>(best.size(), 10); ++k) row += fmt::format("{} {:.1f}, ", best[k].second, best[k].first);
    report.Row(row, satchels[i].Tolls);
  }
}

}  // namespace app
