/*
 * Checks how the game explains locked symbols and which unlocks it lists for each level. Most
 * tests start a robot player, some from a prepared save, and ask the client's services directly.
 * The last one compares a promised reward with the text on the screen. Levels count from 0 in
 * saves and models, but from 1 in texts for the player.
 */
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/state/unlocks/locked_reasons.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/descriptions/description_parser.h"
#include "engine/config/worlds/hero_metadata.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"
#include "tests/support/loaded_content.h"

namespace client {
namespace {

using testing::HasSubstr;

// Finds the symbol by its file name and runs the game until the reason has arrived. The result is
// empty for an unlocked symbol, so a test may only dereference it where it expects a lock.
std::optional<EntityLockedVisualData> LockOf(GamePlayer& player, std::string_view symbol) {
  const auto reason = player.Get<UnlockDataReasonProvider>().GetLockedReason(
      AssetOfFile(player.Get<VarnholdResourceProvider>().GetAllSymbols(), symbol));
  player.Until([&] { return reason.IsCompleted(); }, "the engine has answered");
  return reason.Result();
}

TEST(Unlocks, ANewcomerIsToldWhatStandsBetweenThemAndEachSymbol) {
  GamePlayer player;
  EXPECT_FALSE(LockOf(player, "pebble"));
  // The symbol opens at model level 7, which the text calls 8. A newcomer has level 0, shown as 1,
  // so the progress is 1/8.
  EXPECT_THAT(*LockOf(player, "wreckers_fire"), testing::FieldsAre(UnlockType::PlayerLevelContentType, 8,
                                                                   "Reach level [8]: you are at [1].", 1.0f / 8, true));
  EXPECT_THAT(LockOf(player, "clay_pig")->LockedReason, HasSubstr("Play [9] runs"));
  // A symbol that waits for a hero has no level to count towards: the number is absent and the
  // progress stays 0.
  EXPECT_THAT(*LockOf(player, "lance"), testing::FieldsAre(UnlockType::HeroLockedClientLocker, std::nullopt,
                                                           "The Knight has to join you first.", 0, false));
  auto& parser = player.Get<DescriptionParser>();
  // A locked symbol is drawn with a tint inside descriptions, an open one without it.
  EXPECT_THAT(parser.ParseDescription("<#moon>"), HasSubstr("tint"));
  EXPECT_THAT(parser.ParseDescription("<#pebble>"), testing::Not(HasSubstr("tint")));
}

TEST(Unlocks, WhatALevelHasOpenedIsNoLongerLockedOrDark) {
  GamePlayer player(Save().AtLevel(7));
  EXPECT_FALSE(LockOf(player, "wreckers_fire"));
  EXPECT_FALSE(LockOf(player, "lance"));
  EXPECT_THAT(player.Get<DescriptionParser>().ParseDescription("<#moon>"), testing::Not(HasSubstr("tint")));
}

TEST(Unlocks, LevelsListWhatOpensAtThemCountingFromZero) {
  GamePlayer player;
  const auto& levels = player.Get<UnlockProgressionRepository>();
  const auto names = [](const HeroWorldUnlockModel& model) {
    std::vector<std::string> files;
    for (const auto symbol : model.SymbolsUnlocked) files.push_back(symbol->FileStem());
    return files;
  };
  EXPECT_THAT(names(levels.GetModel(7)), testing::ElementsAre("wreckers_fire"));
  // A jump from 3 to 8 gathers what opens on the way, and level 7 lies within it.
  EXPECT_THAT(names(levels.GetLevelJumpModel(3, 8)), testing::ElementsAre("wreckers_fire"));
  EXPECT_TRUE(levels.GetModel(levels.MaxLevel()).Rewards.empty());

  using enum UnlockFeaturesType;
  const std::pair<int, UnlockFeaturesType> openings[] = {{1, Shop}, {3, SeasonPass}, {4, DailyQuest}, {5, Tournament}};
  for (const auto& [level, feature] : openings)
    EXPECT_THAT(levels.GetModel(level).UnlockedFeatures, testing::ElementsAre(feature));

  const PlayerLevelRewardsAndUnlocksModel knights = levels.GetModel(2);
  const auto singles = knights.SplitToSingleUnlocks();
  // This has to stop the test, because front() on an empty list is undefined.
  ASSERT_EQ(singles.size(), 1);
  EXPECT_EQ(singles.front().HasNewHeroUnlocked->FileStem(), "knight");
  // The split keeps the hero and leaves out the level's rewards, which the whole model still has.
  EXPECT_TRUE(singles.front().Rewards.empty());
  EXPECT_FALSE(knights.Rewards.empty());
}

TEST(Unlocks, TheLastLevelIsTheOneThatAllStagesTogetherLeadTo) {
  Save save;
  for (const auto& hero : save.Content.Heroes) {
    auto& progress = save.Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(hero->HeroType);
    // World indexes start at 0, so a hero with 3 worlds gets 2 here. Stage 10 is the last of a
    // world.
    progress.LastUnlockedWorldIndex = static_cast<std::int32_t>(hero->WorldIds.size()) - 1;
    progress.LastUnlockedStage = 10;
  }
  // The login turns the cleared stages into a level, so the level can only be read after it.
  save.LogIn();
  const std::int32_t reached = save.Player().Progress.XpData.Level;
  GamePlayer player(save);
  const auto& levels = player.Get<UnlockProgressionRepository>();
  // The list goes one level beyond what all stages can reach. That extra level has no rewards,
  // while the last reachable one still has some.
  EXPECT_EQ(levels.MaxLevel(), reached + 1);
  EXPECT_FALSE(levels.GetModel(reached).Rewards.empty());
}

TEST(Unlocks, ALevelPromisesWhatReachingItPays) {
  // JustRisenTo leaves the level-up unshown. AtLevel would clear it, and the text awaited below
  // would not come from it.
  GamePlayer player(Save().JustRisenTo(2));
  player.Until("Level up!");
  player.Wait(1);
  const engine::ConcreteRewards promised = player.Get<UnlockProgressionRepository>().GetModel(2).Rewards;
  const ClientRewards rewards = ToClientRewards(promised, player.Get<VarnholdResourceProvider>());
  EXPECT_TRUE(player.Sees(std::to_string(rewards.front().Amount)));
}

}  // namespace
}  // namespace client
