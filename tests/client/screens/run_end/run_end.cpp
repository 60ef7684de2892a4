#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/spare/last_milestone.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/progress_dto.h"
#include "robot/sight.h"
#include "sandbox/services/simulated_adverts.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using OpenRun = platform::Weak<GameDataController>;

std::int64_t GemsOf(GamePlayer& player) { return player.Get<PlayerDataController>().HardCurrency().Data().Value(); }
std::int64_t SpinsLeft(GamePlayer& player) { return player.Get<GameDataController>().RemainingSpins().Value(); }

void UntilAnotherRun(GamePlayer& player, const OpenRun& ended) {
  player.Until([&] { return !ended && GameDataController::IsInGame(); }, "another run has begun");
  player.Play(1);
}

void ClearTheWorld(Save& save) { save.Game().GameSessionData.StagesCompleted = 10; }

// Plays on from the run's last page, with everything that waits there.
void SailOn(GamePlayer& player) {
  robot::Autoplay(player).Until([&] { return !player.IsOpen("EndRunScreen"); });
}

void ClearTheLastWorld(Save& save) { ClearTheWorld(save.InTheLastWorld()); }

TEST(OutOfSpins, GemsBuyTwoSpinsAndAPick) {
  GamePlayer player(Save().WithGems(100).OutOfSpins());
  const std::int64_t gems = GemsOf(player);
  const auto spinsDone = [&] { return player.Get<GameDataController>().SpinsAmountDoneInThisStage().Value(); };
  const std::int64_t spinsDoneBefore = spinsDone();
  player.Tap("30");
  player.Until([&] { return player.CanTap("option1"); }, "the pick has come");
  EXPECT_EQ(GemsOf(player), gems - 30);
  EXPECT_EQ(SpinsLeft(player), 2);
  EXPECT_EQ(spinsDone(), spinsDoneBefore);
}

TEST(OutOfSpins, OnlyAnAdvertThatIsWatchedBuysSpins) {
  using Outcome = sandbox::SimulatedAdverts::Outcome;
  GamePlayer player(Save().OutOfSpins());
  player.Get<sandbox::SimulatedAdverts>().Script = {Outcome::Skip, Outcome::Watch};
  player.Tap("Free");
  player.ExpectError("GenericCrashlyticsException: Showing ad Failed");
  player.Tap("Tap to continue");
  player.Wait(2);
  EXPECT_EQ(SpinsLeft(player), 0);
  player.Tap("Free");
  player.Until([&] { return player.CanTap("spin"); }, "the run goes on");
  EXPECT_EQ(SpinsLeft(player), 2);
}

TEST(OutOfSpins, ClosingTheGameKeepsTheOfferButGivingUpEndsTheRun) {
  GamePlayer player(Save().OutOfSpins());
  player.Until("More spins?");
  player.Restart();
  const OpenRun run = player.Get<GameDataController>();
  player.Tap("End the run");
  player.Until("The run is over");
  EXPECT_FALSE(player.Sees("Rewards"));
  SailOn(player);
  UntilAnotherRun(player, run);
}

TEST(OutOfSpins, TheMenuMayStartANewRunOverIt) {
  GamePlayer player(Save().OutOfSpins());
  const OpenRun run = player.Get<GameDataController>();
  player.Until("More spins?");
  const auto runsEnded = [&] {
    return player.Get<PlayerDataController>().Progress().Value()->StatisticsTracker.GamesPlayed;
  };
  const auto before = runsEnded();
  player.Tap("topBarSettingButton");
  player.Tap("newGameButton");
  UntilAnotherRun(player, run);
  EXPECT_EQ(runsEnded(), before + 1);
}

TEST(EndOfARun, StaysUnderTheTabsUntilThePlayerSailsOn) {
  for (const bool isWon : {false, true}) {
    Save save;
    save.AtLevel(6);
    GamePlayer player(isWon ? save.Then(ClearTheWorld) : save.OutOfSpins());
    const OpenRun run = player.Get<GameDataController>();
    if (!isWon) player.Tap("End the run");
    player.Tap("shopTab");
    player.UntilOpen("Shop");
    player.Tap("returnBackButton");
    player.UntilClosed("Shop");
    EXPECT_TRUE(player.IsOpen("EndRunScreen"));
    player.Play(1);
    EXPECT_FALSE(run);
  }
}

TEST(EndOfARun, GivenUpAmongTheHeroesShowsItsPageFirst) {
  GamePlayer player(Save().AtLevel(6).AfterStages(2));
  const OpenRun run = player.Get<GameDataController>();
  for (const char* const button : {"heroesTab", "Restart", "End this run", "Sail again"}) player.Tap(button);
  UntilAnotherRun(player, run);
  EXPECT_THAT(EventsSent(player, "world_failed"), testing::ElementsAre(testing::HasSubstr("FromMenu=1")));
}

TEST(EndOfARun, IsReportedAsADefeatAlsoIfTheNextBeginsAmongTheHeroes) {
  GamePlayer player(Save().AtLevel(6).OutOfSpins());
  const OpenRun run = player.Get<GameDataController>();
  for (const char* const button : {"End the run", "heroesTab", "play"}) player.Tap(button);
  UntilAnotherRun(player, run);
  EXPECT_THAT(EventsSent(player, "world_failed"), testing::ElementsAre(testing::HasSubstr("FromMenu=0")));
}

TEST(Defeat, LeadsToWhatWaitsInTheShopOrAmongTheRelicsOnceTheNextRunHasBegun) {
  for (const auto& [button, tab] : {std::pair("goToShopButton", "Shop"), {"goToRelicScreenButton", "Equipment"}}) {
    Save save;
    save.AtLevel(6);
    const auto& chests = save.Content.GameConfig->PremiumShopConfig->RelicShopConfig->Chests;
    save.Player().PremiumShopData.ChestAmountByType.Set(chests[0].ChestId, 1);
    for (const auto& relic : save.Content.Relics)
      save.Player().RelicData.Relics.Set(relic->Id, {.TypeId = relic->Id, .ReplicasAmount = 5});
    GamePlayer player(save.OutOfSpins());
    const OpenRun run = player.Get<GameDataController>();
    player.Tap("End the run");
    player.Tap(button);
    player.UntilOpen(tab);
    EXPECT_FALSE(run);
  }
}

TEST(Defeat, IsANearThingFromNineTenthsOfTheTollOn) {
  for (const bool isClose : {false, true}) {
    Save save;
    save.AtLevel(2).AfterStages(1).OutOfSpins();
    const std::int64_t toll = engine::GetStageMetadata(save.Context())->GetModifiedCost(save.Context());
    save.Game().StageData.Balance = isClose ? toll - 1 : toll / 2;
    GamePlayer player(save);
    player.Tap("End the run");
    player.Until(isClose ? "So close!" : "The run is over");
  }
}

TEST(Victory, AnAdvertPaysTheCurrenciesOnceMoreAlsoIfTheGameIsClosedOnIt) {
  const auto paidAfter = [](std::string_view choice, bool isClosed) {
    GamePlayer player(Save().Then(ClearTheLastWorld));
    const auto balance = [&] {
      return GemsOf(player) + player.Get<PlayerDataController>().SoftCurrency().Data().Value();
    };
    player.Get<sandbox::SimulatedAdverts>().Script = {sandbox::SimulatedAdverts::Outcome::Watch};
    player.Until("What a voyage!");
    const std::int64_t before = balance();
    player.Tap(choice);
    if (choice == "Double them") player.Until([&] { return balance() > before; }, "it is paid");
    if (isClosed) {
      player.Restart();
      player.Until([&] { return player.CanTap("continueButton"); }, "the page is back");
      EXPECT_FALSE(player.CanTap("Double them"));
      player.Tap("continueButton");
    }
    const std::int64_t paid = balance() - before;
    player.Play(1);
    EXPECT_THAT(EventsSent(player, "world_cleared"), testing::SizeIs(1));
    return paid;
  };
  EXPECT_EQ(paidAfter("continueButton", /*isClosed=*/false), 0);
  const std::int64_t doubled = paidAfter("Double them", /*isClosed=*/false);
  EXPECT_GT(doubled, 0);
  EXPECT_EQ(doubled, paidAfter("Double them", /*isClosed=*/true));
}

TEST(Victory, LetsItsPrizeFlyWithoutAnAmountBecauseTheCounterHasItAlready) {
  GamePlayer player(Save().Then(ClearTheLastWorld));
  player.Tap("continueButton");
  while (player.IsOpen("EndRunScreen")) {
    EXPECT_THAT(robot::VisibleTexts(), testing::Each(testing::Not(testing::StartsWith("+"))));
    player.Wait(0.1f);
  }
}

// Plays from the stage before the last one until the last one waits for its first spin.
void UntilTheLastStage(GamePlayer& player) {
  robot::Autoplay(player).Until(
      [&] { return player.Get<GameDataController>().StagesCompleted() == 9 && player.CanTap("spin"); });
}

TEST(Victory, ShowsTheWorldsPrizeOnlyIfThisRunHasBroughtIt) {
  for (const bool isFirst : {true, false}) {
    Save save;
    save.InTheLastWorld();
    save.Game().GameSessionData.StagesCompleted = save.Game().StageData.StageMetaDataIndex = 8;
    save.Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(save.Game().InGameHeroType).LastUnlockedStage =
        isFirst ? 8 : 10;
    GamePlayer player(save.WithTheStagePaid());
    UntilTheLastStage(player);
    player.PayTheStage();
    robot::Autoplay(player).Until([&] { return player.IsOpen("EndRunScreen"); });
    player.Until([&] { return player.CanTap("continueButton"); }, "the page is complete");
    EXPECT_EQ(player.CanTap("Double them"), isFirst);
    player.Restart();
    player.Until([&] { return player.CanTap("continueButton"); }, "the page is back");
    EXPECT_EQ(player.CanTap("Double them"), isFirst);
  }
}

// Stored runs can be in a last world that the hero has exchanged for another since.
TEST(EndOfARun, InAWorldOfAnotherHeroBringsTheRewardsOfItsStages) {
  Save save(engine::HeroType::Knight);
  save.InTheLastWorld();
  const auto& content = save.Get<engine::GameMetadataController>();
  save.Game().WorldId = content.GetHeroByType(engine::HeroType::StartingHero)->WorldIds.back();
  save.Game().GameSessionData.StagesCompleted = save.Game().StageData.StageMetaDataIndex = 8;
  save.Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(engine::HeroType::Knight).LastUnlockedStage = 8;
  GamePlayer player(save.WithTheStagePaid());
  UntilTheLastStage(player);
  EXPECT_TRUE(player.Sees("World 3"));
  player.PayTheStage();
  robot::Autoplay(player).Until([&] { return player.IsOpen("EndRunScreen"); });
  player.Until([&] { return player.CanTap("Double them"); }, "the prize is shown");
}

TEST(LastMilestone, ClosesTheRunByItselfAndGoesWithIt) {
  GamePlayer player;
  const OpenRun run = player.Get<GameDataController>();
  const platform::Task<> screen = ShowLastMileStoneReached(player.Get<ScenesController>());
  player.Tap("Sail again");
  UntilAnotherRun(player, run);
  EXPECT_TRUE(screen.IsCompleted());
  EXPECT_FALSE(player.Sees("The last bend"));
}

TEST(LastMilestone, ItsButtonsLeadOnWhenTheClosingHasFailed) {
  for (const bool isTutorial : {false, true}) {
    GamePlayer player;
    const OpenRun run = player.Get<GameDataController>();
    // The closing screen cannot be made without the hero's record.
    auto& heroes =
        const_cast<engine::GameProgressDTO&>(*player.Get<PlayerDataController>().Progress().Value()).HeroesData;
    const auto records = std::exchange(heroes, {});
    player.ExpectError("Exception: missing key");
    const platform::Task<> screen = ShowLastMileStoneReached(player.Get<ScenesController>(), {isTutorial});
    player.Until("The last bend");
    player.Wait(0.5f);
    heroes = records;

    player.Tap(isTutorial ? "finishTutorial" : "pickANewHero");
    if (!isTutorial) player.Tap("Sail again");
    UntilAnotherRun(player, run);
    EXPECT_TRUE(screen.IsCompleted());
  }
}

}  // namespace
}  // namespace client
