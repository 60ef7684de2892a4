#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/run/stage/run_diary.h"
#include "client/screens/run_end/last_milestone.h"
#include "client/ui/rewards/reward_item_display.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/progress_dto.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/notifications/progress.h"
#include "platform/text/format.h"
#include "sandbox/services/simulated_adverts.h"
#include "tests/client/run/board_save.h"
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

// With whatever waits on the run's last page.
void SailOn(GamePlayer& player) {
  robot::Autoplay(player).Until([&] { return !player.IsOpen("EndRunScreen"); });
}

// Which may be told only once the chests are open.
void UntilSeen(GamePlayer& player, std::string_view text) {
  robot::Autoplay(player).Until([&] { return player.Sees(text); });
}

void ClearTheLastWorld(Save& save) { ClearTheWorld(save.InTheLastWorld()); }

TEST(OutOfSpins, GemsBuyASpinAndAPick) {
  GamePlayer player(Save().WithGems(100).OutOfSpins());
  const std::int64_t gems = GemsOf(player);
  player.Tap("30");
  player.Until([&] { return player.CanTap("option1"); }, "the pick has come");
  EXPECT_EQ(GemsOf(player), gems - 30);
  EXPECT_EQ(SpinsLeft(player), 1);
}

TEST(OutOfSpins, InTheFirstTwoWeeksAreForSaleOnlyToWhoeverHasTheGems) {
  for (const std::int64_t gems : {29, 30}) {
    GamePlayer player(Save().WithGems(gems).OutOfSpins().Since(3));
    player.Until(gems < 30 ? "The run is over" : "One last try?");
    EXPECT_EQ(player.Sees("30"), gems == 30);
    EXPECT_FALSE(player.Sees("Free"));
  }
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
  EXPECT_EQ(SpinsLeft(player), 1);
}

TEST(OutOfSpins, ClosingTheGameKeepsTheOfferButGivingUpEndsTheRun) {
  GamePlayer player(Save().OutOfSpins());
  player.Until("One last try?");
  player.Restart();
  const OpenRun run = player.Get<GameDataController>();
  player.Tap("End the run");
  player.Until("The run is over");
  EXPECT_FALSE(player.Sees("Rewards"));
  SailOn(player);
  UntilAnotherRun(player, run);
}

TEST(OutOfSpins, WhoeverLeavesAtTheRunsLastPageFindsTheNextRun) {
  GamePlayer player(Save().OutOfSpins());
  player.Tap("End the run");
  player.Until("The run is over");
  player.Restart();
  const auto hasSpins = [](platform::Ptr<GameDataController> run) { return run && run->RemainingSpins().Value() > 0; };
  player.Until([&] { return hasSpins(GameDataController::Instance().Value()); }, "the next run has begun");
  EXPECT_FALSE(player.Sees("The run is over"));
}

TEST(OutOfSpins, TheMenuMayStartANewRunOverIt) {
  GamePlayer player(Save().OutOfSpins());
  const OpenRun run = player.Get<GameDataController>();
  player.Until("One last try?");
  const auto runsEnded = [&] {
    return player.Get<PlayerDataController>().Progress().Value()->StatisticsTracker.GamesPlayed;
  };
  const auto before = runsEnded();
  player.Tap("topBarSettingButton");
  player.Tap("New Run");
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

TEST(EndOfARun, GivenUpAmongTheHeroesLetsThemLeadOnFromItsPage) {
  GamePlayer player(Save().AtLevel(6).AfterStages(2));
  const OpenRun run = player.Get<GameDataController>();
  for (const char* const button : {"heroesTab", "previous", "previous", "Restart", "End this run", "heroesTab", "Play"})
    player.Tap(button);
  UntilAnotherRun(player, run);
}

TEST(EndOfARun, WhoeverIsChosenThereSailsAlsoIfTheGameIsClosedOverTheirChest) {
  GamePlayer player(Save().AtLevel(4).OutOfSpins());
  player.Tap("End the run");
  robot::Autoplay(player).Until([&] { return player.CanTap("otherHeroes"); });
  player.Tap("otherHeroes");
  player.Tap("The Knight sails");
  player.UntilOpen("GatchaScreen");
  player.Restart();
  player.Play(1);
  EXPECT_EQ(player.Get<GameDataController>().CurrentHero(), engine::HeroType::Knight);
}

TEST(EndOfARun, GivenUpInTheMenuOverTheHeroesIsNotClosedTwiceByThem) {
  GamePlayer player(Save().AtLevel(6).AfterStages(2));
  const OpenRun run = player.Get<GameDataController>();
  for (const char* const button :
       {"heroesTab", "previous", "previous", "topBarSettingButton", "New Run", "End this run"})
    player.Tap(button);
  player.UntilOpen("EndRunScreen");
  for (const char* const button : {"Restart", "End this run"}) player.Tap(button);
  UntilAnotherRun(player, run);
}

// Also for a newcomer, to whom the shop is still closed.
TEST(EndOfARun, OpensItsChestsOnOnePageAndTellsWhatTheyHeld) {
  for (const std::size_t amount : {1, 3}) {
    Save save;
    const auto& chests = save.Content.GameConfig->PremiumShopConfig->RelicShopConfig->Chests;
    for (std::size_t kind = 0; kind < amount; ++kind)
      save.Player().PremiumShopData.ChestAmountByType.Set(chests[kind].ChestId, 1);
    GamePlayer player(save.Then(ClearTheWorld));
    player.Tap("Collect");
    player.Until([&] { return player.CanTap("Sail on"); }, "the page is there again");
    EXPECT_FALSE(player.CanTap("collectButton"));
    EXPECT_TRUE(std::ranges::any_of(platform::Node::World().GetAllInChildren<RewardItemDisplay>(),
                                    [](const auto& tile) { return tile->IsNew(); }));
  }
}

TEST(EndOfARun, OpensNoChestOverTheTabThatThePlayerHasGoneTo) {
  GamePlayer player(Save().AtLevel(6).Then([](Save& save) {
    save(save.Api.ClaimDailyReward({}));  // which would come first
    ClearTheWorld(save);
  }));
  player.Tap("shopTab");
  player.UntilOpen("Shop");
  player.Wait(5);
  EXPECT_FALSE(player.IsOpen("GatchaScreen"));
  player.Tap("returnBackButton");
  player.Tap("collectButton");
  player.UntilOpen("GatchaScreen");
}

TEST(Defeat, NamesWhatHasCostTheStageMost) {
  using Satchel = std::vector<std::string>;
  const Satchel pebbles(9, "Pebble"), swans(9, "Swan"), dice(2, "Tavern Die"), debts(9, "Promissory Note");
  const auto both = [](Satchel one, const Satchel& other) {
    one.insert(one.end(), other.begin(), other.end());
    return one;
  };
  const struct {
    Satchel Symbols;
    std::int32_t Stage;
    std::int64_t Balance;
    const char* Told;
  } cases[] = {
      {both(swans, {"Killjoy"}), 2, 320, "Killjoy cost you"},
      {both(swans, {"Killjoy"}), 2, -10'000, "Your symbols paid too little"},
      {debts, 2, 500, "Debt cost you"},
      {both(swans, both(pebbles, both(pebbles, pebbles))), 2, 320, "27 of your symbols had no room"},
      {pebbles, 2, 0, "Look for some that make others pay more"},
      {pebbles, 5, 0, "0 of your 9 symbols had a charm"},
      {dice, 0, 40, "Bad luck!"},
  };
  for (const auto& [symbols, stage, balance, told] : cases) {
    BoardSave save(symbols, {3, 3});
    save.Game().StageData.RemainingStageSpins = 1;
    save.Game().StageData.StageMetaDataIndex = stage;
    save.Game().StageData.Balance = balance;
    save.Game().Inventory.RerollTokens = 0;
    GamePlayer player(save);
    player.Tap("spin");
    player.Until(told);
  }
}

// In the last spin of all they aren't missed any more.
TEST(Defeat, NamesWhatTheStageWasLackingSinceAnotherHadDestroyedIt) {
  for (const int spinsAfterwards : {1, 0}) {
    std::vector<std::string> symbols(22, "Pebble");
    symbols.insert(symbols.end(), 3, "Marsh Gas");  // of which one lies in no corner
    BoardSave save(symbols, {5, 5});
    save.Game().StageData.RemainingStageSpins = 1 + spinsAfterwards;
    save.Game().StageData.StageMetaDataIndex = 6;
    save.Game().StageData.Balance = 0;
    save.Game().Inventory.RerollTokens = 0;
    GamePlayer player(save);
    player.Tap("spin");
    if (spinsAfterwards > 0) {
      player.Tap("skip");  // the cards may be as desperate
      player.Tap("spin");
    }
    player.Until("The run is over");
    player.Wait(1);
    EXPECT_EQ(player.Sees("One spin cost you"), spinsAfterwards > 0);
  }
}

TEST(Defeat, RecallsTheLastSpinAndNotTheBest) {
  BoardSave save({"Pebble"}, {1, 1});
  save.Game().StageData.RemainingStageSpins = 1;
  GamePlayer player(save);
  player.Play(0);
  player.Get<RunDiary>().NoteSpin({4321});
  player.Tap("spin");
  player.Until("Last spin");
  EXPECT_FALSE(player.Sees("4,321"));
  player.Tap("howItCameAbout");
  player.UntilOpen("WhoPaid");
}

TEST(Defeat, NamesCellsThatWereEmptyOnlyWhereManyPicksWereSkipped) {
  for (const auto& [skips, told] : {std::pair(3, "With 3 more symbols"), {1, "Look for some that make"}}) {
    BoardSave save({"Crayfish"}, {3, 3});
    save.Game().StageData.RemainingStageSpins = skips + 1;
    save.Game().StageData.Balance = 0;
    save.Game().Inventory.RerollTokens = 0;
    GamePlayer player(save);
    for (int i = 0; i < skips; ++i) {
      player.Tap("spin");
      player.Tap("Skip");
    }
    player.Tap("spin");
    player.Until(told);
  }
}

TEST(Defeat, BlamesNobodyForAPickThatWasSkippedOnAFullBoard) {
  GamePlayer player(BoardSave({"Crayfish"}, {1, 1}));
  for (const char* const button : {"spin", "Skip", "spin"}) player.Tap(button);
  EXPECT_EQ(player.Get<RunDiary>().SkippedPicks(), 0);
}

TEST(Defeat, TellsWhatWasNeverSpentThoughItCouldHaveBeen) {
  for (const auto& [rerolls, told] : {std::pair(3, "rerolls left"), {2, "Look for some that make others pay more"}}) {
    BoardSave save({"Pebble"}, {3, 3});
    save.Game().StageData.RemainingStageSpins = 1;
    save.Game().Inventory.RerollTokens = rerolls;
    save.Game().Inventory.RemoveTokens = 1;
    save.Game().Inventory.InGameCurrencyAmount = 15;  // which no stall has asked for
    GamePlayer player(save);
    player.Tap("spin");
    player.Until(told);
  }
}

// What a boss has swallowed is named before all else if it would have been enough.
TEST(Defeat, NamesWhatABossHasKept) {
  for (const int missing : {100, 10'000}) {
    BoardSave save({"Pebble"}, {3, 3});
    save.Game().StageData.RemainingStageSpins = 1;
    save.Game().Inventory.RerollTokens = 3;
    save.Game().StageData.StageMetaDataIndex = 9;
    save.Game().Inventory.GetSymbolByInstanceId(save.Own("Old Whiskers"))->SetCounter(500);
    save.Game().StageData.Balance = engine::GetStageMetadata(save.Context())->GetModifiedCost(save.Context()) - missing;
    GamePlayer player(save);
    player.Tap("spin");
    player.Until(missing < 500 ? "Old Whiskers has kept 500" : "rerolls left");
  }
}

TEST(Defeat, IsANearThingOnlyForWhoeverHasPlayedToTheEnd) {
  for (const bool wasGivenUp : {false, true}) {
    Save save;
    save.AtLevel(2).AfterStages(1);
    if (!wasGivenUp) save.OutOfSpins();
    save.Game().StageData.Balance = engine::GetStageMetadata(save.Context())->GetModifiedCost(save.Context()) - 1;
    GamePlayer player(save);
    if (wasGivenUp) {
      for (const char* const button : {"topBarSettingButton", "New Run", "End this run"}) player.Tap(button);
    } else {
      player.Tap("End the run");
    }
    player.UntilOpen("EndRunScreen");
    player.Wait(1);
    EXPECT_EQ(player.Sees("So close!"), !wasGivenUp);
    EXPECT_EQ(player.Sees("Only 1 of"), !wasGivenUp);
  }
}

TEST(Defeat, PraisesWhoHasPaidMostEvenIfGone) {
  BoardSave save({"Marsh Gas", "Heron"}, {2, 1});
  save.Game().StageData.RemainingStageSpins = 1;
  GamePlayer player(save);
  player.Tap("spin");
  player.Until("Earned the most");
  player.Until("Heron");
}

TEST(Defeat, CelebratesOnlyAStageThatTheHeroHadNotReachedInThisWorld) {
  for (const bool isNew : {false, true}) {
    Save save;
    save.Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(save.Game().InGameHeroType).LastUnlockedStage =
        isNew ? 0 : 1;
    GamePlayer player(save.WithTheStagePaid());
    player.Tap("spin");
    player.Until("Stage 2");
    for (const char* const button : {"topBarSettingButton", "New Run", "End this run"}) player.Tap(button);
    player.Until("Stage 2 of 10");
    EXPECT_EQ(player.Sees("Your best here!"), isNew);
  }
}

TEST(Defeat, ShowsWhatTheRunHasBroughtEvenIfTheGameWasClosedMeanwhile) {
  GamePlayer player(Save().WithTheStagePaid());
  player.Play(1);
  player.Restart();
  player.Tap("topBarSettingButton");
  player.Tap("New Run");
  player.Tap("End this run");
  player.Until("The run is over");
  robot::Autoplay(player).Until([] { return platform::Node::World().Find("haul")->IsActive(); });
}

TEST(Defeat, LeadsToWhatHasOpenedSoThatTheNextRunBeginsAtOnce) {
  GamePlayer player(Save().OutOfSpins().Since(0));
  player.Skip(6 * 24);
  player.Restart();
  UntilSeen(player, "Now open!");
  for (const auto& [name, page] : {std::pair("The season", "Clear stages to earn medals."), {"Regatta", "Join"}}) {
    player.Tap(name);
    player.Until(page);
    player.Tap("Back");
  }
  SailOn(player);
  player.Wait(1);
  EXPECT_FALSE(player.Sees("Now open!"));
  player.Play(0);
}

TEST(Defeat, TellsWhatTomorrowOpens) {
  GamePlayer player(Save().OutOfSpins().Since(4));
  UntilSeen(player, "Tomorrow: Regatta");
}

TEST(Defeat, ShowsWhichSymbolsTheRunHasUnlocked) {
  Save save;
  const platform::Guid moth = save.IdOf("Moth");
  GamePlayer player(save.OutOfSpins());
  player.Get<EngineNotificationsContainer>().AddNotifications(
      {platform::Make<engine::EntityUnlockedNotification>(moth)});
  player.Tap("End the run");
  UntilSeen(player, "New in your picks");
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

TEST(Victory, TellsWhichWorldIsNextAndAsksForNoAdvert) {
  GamePlayer player(Save().Then(ClearTheWorld));
  player.Until("World 2: The Drowned Library");
  player.Until([&] { return player.CanTap("Sail on"); }, "it can be left");
  EXPECT_FALSE(player.Sees("Double them"));
}

TEST(Victory, IsPraisedBeforeTheLevelThatItBringsAndClosesWithAllOfIt) {
  Save save;
  save.Game().GameSessionData.StagesCompleted = 9;
  GamePlayer player(save.WithTheStagePaid());
  player.Tap("spin");
  player.Until("World 1 crossed!");
  player.Until("Level up!");
  EXPECT_FALSE(player.IsOpen("EndRunScreen"));
  robot::Autoplay way(player);
  way.BeforeTap = [](const platform::Scene& scene) {
    EXPECT_NE(scene.Name(), "Picker") << "a finished run needs no more symbols";
  };
  way.Until([&] { return player.Sees("What a voyage!"); });
  way.Until([&] { return player.CanTap("Sail on"); });
  EXPECT_TRUE(player.Sees("Best spin")) << "beside the gifts";
}

TEST(Victory, InAHerosLastWorldHandsTheBoatToAnother) {
  GamePlayer player(Save().AtLevel(6).Then(ClearTheLastWorld));
  robot::Autoplay(player).Until([&] { return player.IsOpen("EndRunScreen"); });
  player.Until("The Scribe has crossed the last of their worlds");
  EXPECT_FALSE(player.CanTap("Sail on"));
  player.Until("The Knight takes the boat from here");
  robot::Autoplay(player).Until([&] { return player.CanTap("continueButton"); });
  player.Tap("continueButton");
  player.Play(0);
  EXPECT_EQ(player.Get<GameDataController>().CurrentHero(), engine::HeroType::Knight);
}

TEST(Victory, TheHeroesOverItLeadStraightIntoTheNextRun) {
  GamePlayer player(Save().WithOffersInRuns().AtLevel(6).Then(ClearTheLastWorld));
  const auto tiles = [] { return platform::Node::World().GetAllInChildren<RewardItemDisplay>().size(); };
  player.Until([&] { return player.CanTap("Double them"); }, "only the currencies are left");
  const auto before = tiles();
  // The tab opens at a hero who has just joined.
  const OpenRun run = player.Get<GameDataController>();
  for (const char* const button : {"heroesTab", "previous", "previous", "Play"}) player.Tap(button);
  EXPECT_EQ(tiles(), before);
  UntilAnotherRun(player, run);
  EXPECT_EQ(player.Get<GameDataController>().CurrentHero(), engine::HeroType::StartingHero);
}

TEST(Victory, AnAdvertPaysTheCurrenciesOnceMoreAlsoIfTheGameIsClosedOnIt) {
  const auto paidAfter = [](std::string_view choice, bool isClosed) {
    GamePlayer player(Save().WithOffersInRuns().Then(ClearTheLastWorld));
    const auto balance = [&] {
      return GemsOf(player) + player.Get<PlayerDataController>().SoftCurrency().Data().Value();
    };
    player.Get<sandbox::SimulatedAdverts>().Script = {sandbox::SimulatedAdverts::Outcome::Watch};
    player.Until("What a voyage!");
    const std::int64_t before = balance();
    std::int64_t inChests = 0;
    player.Tap(choice);
    if (choice == "Double them" && !isClosed) {
      player.Until([&] { return player.CanTap("continueButton") && !player.CanTap("Double them"); },
                   "it asks for the way on");
    }
    if (isClosed) {
      player.Until([&] { return balance() > before; }, "it is paid");
      player.Restart();
      player.Until("Welcome back!");
      const std::int64_t doubled = balance();
      robot::Autoplay(player).Until([&] { return player.CanTap("continueButton"); });
      EXPECT_FALSE(player.CanTap("Double them"));
      inChests = balance() - doubled;
      player.Tap("continueButton");
    }
    const std::int64_t paid = balance() - inChests;
    player.Play(1);
    EXPECT_THAT(EventsSent(player, "world_cleared"), testing::SizeIs(1));
    return paid;
  };
  const std::int64_t doubled = paidAfter("Double them", /*isClosed=*/false);
  EXPECT_GT(doubled, paidAfter("continueButton", /*isClosed=*/false));
  EXPECT_EQ(doubled, paidAfter("Double them", /*isClosed=*/true));
}

}  // namespace
}  // namespace client
