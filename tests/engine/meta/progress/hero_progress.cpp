/*
 * Checks how spins and signals about stages and runs move a hero's furthest world, stage and spin.
 * Tests either really spin or send the signals themselves, then read the result as one tuple from
 * the player's data. Progress within a world only grows, a win may open the next world, and the
 * tutorial and tournaments leave it untouched.
 */
#include "engine/meta/progress/hero_progress.h"

#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "tests/support/spin_bench.h"

namespace engine {

namespace {

struct HeroProgress : testing::Test, SpinBench {
  HeroProgress() : SpinBench({1, 1}) {
    for (auto& hero : Content.Heroes) {
      const auto withTwoWorlds = Make<HeroMetadata>(*hero);
      // The same world twice is enough, because progress is kept as an index into this list. Load
      // has to follow the change.
      withTwoWorlds->WorldIds = {Game->WorldId, Game->WorldId};
      hero = withTwoWorlds;
    }
    Load();
  }

  // The furthest world, stage and spin. The stage is -1 if there is none.
  std::tuple<int, int, int> Furthest() const {
    const PlayerHeroData& hero = Player.Progress.HeroCatalog.GetHeroDataByType(HeroType::StartingHero);
    return {hero.LastUnlockedWorldIndex, hero.LastUnlockedStage.value_or(-1), hero.LastAchievedSpinNumber};
  }
};

TEST_F(HeroProgress, OnlyEverMovesForward) {
  GainsOfSpins(2);
  EXPECT_EQ(Furthest(), std::tuple(0, 0, 2));
  Send<StageCompletedSignal>(1);
  // Completing the stage with index 1 unlocks index 2 and sets the spin count back to 0.
  EXPECT_EQ(Furthest(), std::tuple(0, 2, 0));
  Spin();  // still in the first stage
  EXPECT_EQ(Furthest(), std::tuple(0, 2, 0));

  Game->GameSessionData.StagesCompleted = 2;
  // This is the fourth spin by the stage's counter, so the record becomes 4. The next one counts
  // as 1 after the reset and doesn't lower it, nor does completing stage 1 again.
  Spin();
  Game->StageData.CurrentStageSpinNumber = 0;
  Spin();
  Send<StageCompletedSignal>(1);
  EXPECT_EQ(Furthest(), std::tuple(0, 2, 4));
}

TEST_F(HeroProgress, AWinAfterTheTutorialOpensTheNextWorldWhileThereIsOne) {
  Configure(&GameConfigMetadata::TutorialConfig).TutorialGames.resize(1);
  const auto endRun = [&](bool didWin) {
    Send<StageCompletedSignal>(4);
    Send<GameOverSignal>(didWin);
    return Furthest();
  };
  // The only tutorial game changes nothing, even when won.
  EXPECT_EQ(endRun(true), std::tuple(0, -1, 0));
  EXPECT_EQ(endRun(false), std::tuple(0, 5, 0));
  // The win opens world 1, where no stage is unlocked yet. The next win finds no third world, so
  // the stage reached, 4 + 1 = 5, is kept.
  EXPECT_EQ(endRun(true), std::tuple(1, -1, 0));
  EXPECT_EQ(endRun(true), std::tuple(1, 5, 0));
  EXPECT_EQ(Player.Progress.StatisticsTracker.GamesPlayed, 4u);
}

TEST_F(HeroProgress, ATournamentCountsOnlyAsATournament) {
  for (const auto& world : Content.Worlds) {
    if (IsTournamentWorld(world)) Game->WorldId = world->Id;
  }
  Send<NewGameStartedSignal>();
  Spin();
  Send<StageCompletedSignal>(0);
  Send<GameOverSignal>(true);
  EXPECT_EQ(Furthest(), std::tuple(0, -1, 0));
  const StatisticsTracker& statistics = Player.Progress.StatisticsTracker;
  // The whole run, win included, shows up only in the tournament statistics.
  EXPECT_EQ(statistics.GamesPlayed, 0u);
  EXPECT_EQ(statistics.TournamentHeroSpecificStatistics.At(HeroType::StartingHero).AmountOfTournamentRunsStarted, 1);
}

}  // namespace

}  // namespace engine
