/*
 * Exercises the in-memory data access on top of a clock that tests move by hand and content that
 * knows a single world. Runs go in through SetGameState, which needs their world to resolve, and
 * come back as a list, by id, or by hero and mode. The player is shared with the store, so edits
 * made after SetPlayerState show in later answers. The clock matters to the tournament cache,
 * whose age decides whether it can be put aside.
 */
#include "engine/model/data_access/memory_data_access.h"

#include "engine/contracts/worlds.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/tournament/local_cache.h"
#include "engine/module.h"
#include "tests/support/empty_content.h"
#include "tests/support/test_clock.h"

namespace engine {

using platform::Guid;
using platform::Make;
using testing::ElementsAre;

class MemoryDataAccessTest : public testing::Test {
 protected:
  struct World final : IWorldMetadata {
    engine::GameModeType GameModeType() const override { return GameModeType::Tournament; }
    platform::Ptr<const IStageMetadata> GetStage(std::int64_t) const override { return {}; }
  };
  struct Content final : EmptyContent {
    // Other ids give null, so a run gets an unknown world simply by taking a fresh Guid.
    platform::Ptr<const IWorldMetadata> GetWorld(const Guid& id) const override {
      return id == WorldId ? platform::Ptr<const IWorldMetadata>(Tournament) : nullptr;
    }
    Guid WorldId = Guid::New();
    World Tournament;
  };

  // Calls give distinct runs that share hero and world, so they compete for the same place in the
  // lookup by hero and mode.
  platform::Ref<Game> NewRun() {
    auto run = Make<Game>();
    run->InGameHeroType = HeroType::Knight;
    run->WorldId = Loaded.WorldId;
    return run;
  }

  Content Loaded;
  TestClock Clock{platform::DateTime::Utc(2024, 5, 1)};
  // Declared last because it is built from Clock and Loaded, and members are initialized in order
  // of declaration.
  MemoryDataAccess Data{Clock, Loaded};
};

TEST_F(MemoryDataAccessTest, FindsTheLatestRunOfAHeroAndAMode) {
  const auto earlier = NewRun(), later = NewRun();
  Data.SetGameState(earlier);
  Data.SetGameState(later);
  EXPECT_THAT(Data.GetAllGames(), ElementsAre(earlier, later));
  // Both runs are stored, but the later one has taken the hero's place.
  EXPECT_THAT(Data.GetAllHeroGames(HeroType::Knight), ElementsAre(later));
  EXPECT_THAT(Data.GetAllGamesOfType(GameModeType::Standard), ElementsAre());
  EXPECT_EQ(Data.GetGame(HeroType::Knight, GameModeType::Tournament), later);

  Data.DeleteGameState(earlier);
  // Deleting the earlier run also empties the lookup by hero and mode, although that led to the
  // later run, which is still found by its id.
  EXPECT_EQ(Data.GetGame(HeroType::Knight, GameModeType::Tournament), nullptr);
  EXPECT_EQ(Data.GetGame(later->RunId), later);
}

TEST_F(MemoryDataAccessTest, RefusesARunOfAnUnknownWorld) {
  const auto run = NewRun();
  run->WorldId = Guid::New();
  EXPECT_THROW(Data.SetGameState(run), platform::Exception);
  // The refused run leaves no trace in the list.
  EXPECT_THAT(Data.GetAllGames(), ElementsAre());
}

TEST_F(MemoryDataAccessTest, IsAService) {
  DefaultGameContainer services;
  services.Container().RegisterInstance<IGameMetadataController>(Loaded);
  services.Container().RegisterInstance<ITimeUtils>(Clock);
  RegisterInMemoryDataAccess(services);
  EXPECT_EQ(services.GetInstance<IGameDataAccess>().GetPlayerState(), nullptr);
}

TEST_F(MemoryDataAccessTest, KnowsThePlayersRunAndSave) {
  const auto player = Make<Player>();
  Data.SetPlayerState(player);
  EXPECT_EQ(Data.GetCurrentlyActiveGame(), nullptr);
  const auto run = NewRun();
  Data.SetGameState(run);
  // The player was handed over before these two edits; the store sees them without another
  // SetPlayerState.
  player->LastActiveGameId = run->RunId;
  player->IncrementSaveNumber();
  EXPECT_EQ(Data.GetCurrentlyActiveGame(), run);
  EXPECT_EQ(Data.GetLastSavedState().SaveNumber, 1);
  EXPECT_THAT(Data.GetLastSavedState().PlayerRawData, testing::HasSubstr(run->RunId.ToString()));
}

TEST_F(MemoryDataAccessTest, PutsATournamentAsideOnceItsDayIsOver) {
  const auto cache = Make<TournamentLocalCache>();
  cache->TournamentStartTime = Clock.Now;
  Data.SetTournamentLocalCache(cache);
  Clock.Now += platform::TimeSpan::FromDays(1);
  // Exactly one day after the start is not yet over; the limit must be exceeded, which the
  // TimeSpan(1) below does.
  EXPECT_FALSE(Data.TryMoveLocalCacheToCompletedTournament());
  EXPECT_EQ(Data.GetTournamentLocalCache(), cache);

  Clock.Now += platform::TimeSpan(1);
  EXPECT_TRUE(Data.TryMoveLocalCacheToCompletedTournament());
  EXPECT_EQ(Data.GetTournamentLocalCache(), nullptr);
  // The first move emptied the cache, so there is nothing left to move.
  EXPECT_FALSE(Data.TryMoveLocalCacheToCompletedTournament());
}

}  // namespace engine
