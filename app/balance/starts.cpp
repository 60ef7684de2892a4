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
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/input_states.h"
#include "simulation/career.h"

namespace app {

using namespace engine;

namespace {

constexpr int EarlyStages = 3;
constexpr int SafeStages = 2;  // of them

struct Start {
  std::string Relic;  // with which the run begins
  int StagesCompleted = 0;
};

// Of one player who comes to that world for the first time.
std::vector<Start> BeginOften(TrialEngine& engine, HeroType hero, int world, std::uint32_t seed) {
  constexpr std::uint32_t Tries = 10;
  const Habits habits = {.Kind = PlayerKind::Thorough, .DoesReroll = true};
  Career(engine, habits, seed).Reach(hero, world);
  engine(engine.Api->SetActiveGameToHeroGame({hero}));
  const TrialEngine::Moment here = engine.Remember();
  const auto isRelicPicker = [](const IGameInputState& state) {
    const auto picker = platform::As<const EntityPickInputState>(state);
    return picker && picker->PickMetadata->EntityType() == EntityType::Relic;
  };
  std::vector<Start> starts(Tries);
  for (std::uint32_t i = 0; i < Tries; ++i) {
    const std::uint32_t luck = (seed * Tries + i) * 7919 % 1'000'000'000;
    engine.ReturnTo(here, static_cast<std::int32_t>(luck));
    RunPlayer player(engine, habits, luck);
    if (player.PlayUntil(isRelicPicker, EarlyStages)) {
      const auto picker = platform::As<const EntityPickInputState>(engine.Game().InputQueue.CurrentState());
      const auto& cards = picker->EntityMetadataReferencesList;
      const std::size_t card = i % cards.size();
      starts[i].Relic = engine.Content().GetAnyEntityById(cards[card]->EntityId())->Name;
      engine(engine.Api->PickEntity({PickActionType::Pick, static_cast<std::int32_t>(card)}));
    }
    player.PlayStages(EarlyStages);
    starts[i].StagesCompleted = engine.Game().GameSessionData.StagesCompleted;
  }
  return starts;
}

}  // namespace

void MeasureStarts(Laboratory& lab, Report& report) {
  report.Title("Early stages that are lost by who plays well, with whatever relic the run begins");
  std::set<platform::Guid> measured;  // the last world is everybody's
  for (const auto& [hero, record] : lab.Content().Heroes()) {
    for (int world = 0; std::cmp_less(world, record->WorldIds.size()); ++world) {
      const std::string name = NameOf(hero, world);
      if (!lab.IsAskedFor(name)) continue;
      if (!measured.insert(record->WorldIds[static_cast<std::size_t>(world)]).second) continue;
      const auto players = lab.Repeat(
          200, [&](TrialEngine& engine, std::uint32_t seed) { return BeginOften(engine, hero, world, seed); });
      double came = 0;
      std::map<std::string, std::pair<double, double>> relics;  // how many are lost while it should be safe, of all
      for (const Start& start : players | std::views::join) {
        auto& [lost, all] = relics[start.Relic];
        ++came, ++all, lost += start.StagesCompleted < SafeStages;
      }
      for (int stage = 0; stage < EarlyStages; ++stage) {
        const auto lost =
            static_cast<double>(std::ranges::count(players | std::views::join, stage, &Start::StagesCompleted));
        report.Share(fmt::format("{}, stage {}", name, stage + 1), lost, came, Aim{0, stage < SafeStages ? 1.0 : 10.0});
        came -= lost;
      }
      const auto worst =
          std::ranges::max_element(relics, {}, [](const auto& it) { return it.second.first / it.second.second; });
      report.Share(fmt::format("  the first {} with {}", SafeStages, worst->first), worst->second.first,
                   worst->second.second);
    }
  }
}

}  // namespace app
