#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <ranges>
#include <set>

#include "app/balance/laboratory.h"
#include "app/balance/measures.h"
#include "app/balance/report.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "simulation/career.h"

namespace app {

using namespace engine;

namespace {

constexpr int EarlyStages = 3;

struct Start {
  std::string Relic;  // with which the run begins
  int StagesCompleted = 0;
  std::vector<StageRecord> Stages;
};

constexpr auto IsRelicPicker = [](const IGameInputState& state) {
  const auto picker = platform::As<const EntityPickInputState>(state);
  return picker && picker->PickMetadata->EntityType() == EntityType::Relic;
};

// Of one player who comes to that world for the first time, with whatever relic and luck.
std::vector<Start> BeginOften(TrialEngine& engine, HeroType hero, int world, std::uint32_t seed) {
  constexpr std::uint32_t Tries = 10;
  const Habits habits = {.Kind = PlayerKind::Thorough, .DoesReroll = true};
  Career(engine, habits, seed).Reach(hero, world);
  engine(engine.Api->SetActiveGameToHeroGame({hero}));
  const TrialEngine::Moment here = engine.Remember();
  std::vector<Start> starts;
  for (std::uint32_t i = 0; i < Tries; ++i) {
    const std::uint32_t luck = (seed * Tries + i) * 7919 % 1'000'000'000;
    engine.ReturnTo(here, static_cast<std::int32_t>(luck));
    RunPlayer player(engine, habits, luck);
    Start& start = starts.emplace_back();
    if (player.PlayUntil(IsRelicPicker, EarlyStages)) {
      const auto picker = platform::As<const EntityPickInputState>(engine.Game().InputQueue.CurrentState());
      const std::size_t card = i % picker->EntityMetadataReferencesList.size();
      start.Relic =
          engine.Content().GetAnyEntityById(picker->EntityMetadataReferencesList[card]->EntityId())->Name;
      engine(engine.Api->PickEntity({PickActionType::Pick, static_cast<std::int32_t>(card)}));
    }
    player.PlayStages(EarlyStages);
    start.Stages = player.Record().Stages;
    start.StagesCompleted = engine.Game().GameSessionData.StagesCompleted;
  }
  return starts;
}

}  // namespace

void MeasureStarts(Laboratory& lab, Report& report) {
  report.Title("Runs of good players that are lost in their first or second stage, by the relic that they begin with");
  std::set<platform::Guid> measured;
  for (const HeroType hero : {HeroType::StartingHero, HeroType::Knight, HeroType::CrimeWorld}) {
    const auto& worlds = lab.Content().Heroes().At(hero)->WorldIds;
    for (int world = 0; std::cmp_less(world, worlds.size()); ++world) {
      const std::string name = fmt::format("{} {}", platform::ToString(hero), world + 1);
      if (!lab.IsAskedFor(name) || !measured.insert(worlds[static_cast<std::size_t>(world)]).second) continue;
      std::map<std::string, std::array<double, 4>> lost;  // in the first, in the second, of how many
      const auto starts = lab.Repeat(
          200, [&](TrialEngine& engine, std::uint32_t seed) { return BeginOften(engine, hero, world, seed); });
      for (const Start& start : starts | std::views::join) {
        for (const std::string& relic : {std::string(), start.Relic}) {
          auto& [first, second, third, all] = lost[relic];
          first += start.StagesCompleted == 0, second += start.StagesCompleted == 1, third += start.StagesCompleted == 2, ++all;
        }
      }
      for (std::size_t stage = 0; stage < EarlyStages; ++stage) {
        std::vector<double> tolls;
        for (const Start& start : starts | std::views::join) {
          if (start.Stages.size() > stage) tolls.push_back(start.Stages[stage].Tolls);
        }
        std::ranges::sort(tolls);
        const auto at = [&](double part) { return tolls[static_cast<std::size_t>(part * static_cast<double>(tolls.size()))]; };
        report.Row(fmt::format("  tolls gathered in stage {}: 1, 5, 25, 50, 90 %", stage + 1),
                   fmt::format("{:.2f} {:.2f} {:.2f} {:.2f} {:.2f}", at(0.01), at(0.05), at(0.25), at(0.5), at(0.9)), 0);
      }
      const auto& [first, second, third, all] = lost[""];
      report.Share(name + ": in the first", first, all, Aim{0, 1});
      report.Share(name + ": in the second", second, all, Aim{0, 1});
      report.Share(name + ": in the third", third, all, Aim{0, 5});
      for (const auto& [relic, ofRelic] : lost) {
        if (relic.empty()) continue;
        report.Row("  " + relic, fmt::format("{:.0f} + {:.0f} of {:.0f}", ofRelic[0], ofRelic[1], ofRelic[3]), 0);
      }
    }
  }
}

}  // namespace app
