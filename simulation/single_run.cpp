#include "simulation/single_run.h"

#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/lockers/entity_unlocks.h"

namespace engine {

namespace {

constexpr int LevelOfRelics = 1;

// Called after the login, because the login checks the player's progress and would report errors for this one.
void BecomeAnOldHand(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed) {
  Player& player = engine.Player();
  // Different for each seed, because the variants of a world depend on it.
  player.Progress.StatisticsTracker.GamesPlayed = 40 + seed;
  player.Progress.XpData.Level = 10;
  for (const auto& [type, hero] : engine.Content().Heroes()) {
    player.Progress.HeroCatalog.GetOrCreateHeroDataByType(type).LastUnlockedWorldIndex = 1;
  }
  player.Progress.HeroCatalog.GetOrCreateHeroDataByType(setUp.Hero).LastUnlockedWorldIndex = setUp.World;
  for (const auto& [id, relic] : engine.Content().Relics()) {
    if (relic->AppearsInPicker) player.RelicData.Relics.Set(id, {.TypeId = id, .Level = LevelOfRelics});
  }
  DoEveryDeed(player, engine.Content());
  engine.Get<EntityUnlockedController>().BeginWith(player);
}

}  // namespace

void DoEveryDeed(Player& player, const GameMetadataController& content) {
  constexpr std::int32_t Plenty = 1'000'000;
  StatisticsTracker& statistics = player.Progress.StatisticsTracker;
  statistics.SpinAmount = statistics.RerolledAmount = statistics.EntityRemovedAmount = Plenty;
  statistics.MaxSpinGain = Plenty;
  for (const auto& [id, symbol] : content.Symbols()) {
    EntityStatisticsTracker& record = statistics.EntitiesStatistics[id];
    record.MaxInstancesAmount = record.MaxCounter = Plenty;
  }
}

void BeginSingleRun(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed) {
  engine.ForgetPlayer();
  engine.Random.SetSeed(static_cast<std::int32_t>(seed * 7'777'777u % 2'000'000'000u));
  engine.LogIn();
  BecomeAnOldHand(engine, setUp, seed);
  engine(engine.Api->SetActiveGameToHeroGame({setUp.Hero}));
}

RunRecord PlaySingleRun(TrialEngine& engine, const RunSetUp& setUp, std::uint32_t seed) {
  BeginSingleRun(engine, setUp, seed);
  return RunPlayer(engine, setUp.Habits, seed).Play();
}

}  // namespace engine
