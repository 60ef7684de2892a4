#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include "client/contracts/run/game_controller.h"
#include "client/contracts/screens/hero_level_up.h"
#include "client/contracts/screens/stage_modifiers.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/run/special_stages/foes.h"
#include "client/run/special_stages/special_stage_context.h"
#include "client/run/stage/run_diary.h"
#include "client/screens/level_up/hero_icon.h"
#include "client/screens/modifiers/world_modifiers.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/deliveries.h"
#include "client/state/store/orders.h"
#include "client/state/unlocks/unlock_progression.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/api/forecast.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/modifiers/numeric_value.h"
#include "engine/logic/modifiers/temporal_symbols.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/scene/scenes.h"
#include "platform/text/localization.h"
#include "robot/legibility.h"
#include "robot/overlaps.h"
#include "robot/sight.h"
#include "sandbox/services/simulated_adverts.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using testing::Contains;

TEST(StageEnd, PaysWhatTheEngineHasAwardedAndAnnouncesTheNextStage) {
  Save save;
  save.WithDearerTollsFrom(2).WithTheStagePaid().Game().StageData.RemainingStageSpins = 2;
  save.Player().Progress.StatisticsTracker.GamesPlayed = 3;  // or there would be less to read
  GamePlayer player(save);
  GameDataController& game = player.Get<GameDataController>();
  VisualResource<std::int64_t>& experience = player.Get<PlayerDataController>().PlayerExperience();
  std::vector<std::int64_t> shownMarks;
  const platform::Subscription watching =
      game.MidRunShopCurrency().Visual().Subscribe([&](std::int64_t marks) { shownMarks.push_back(marks); });

  player.Tap("spin");
  player.Until("Paid");
  EXPECT_GT(experience.Data().Value(), 0) << "the milestone has been claimed";
  EXPECT_EQ(experience.Visual().Value(), 0);
  EXPECT_EQ(shownMarks.size(), 1u);
  const std::string toll = std::to_string(player.Get<SpecialStageContext>().GetToll(1).Coins);
  EXPECT_TRUE(player.Sees("Stage 2: " + toll));
  EXPECT_TRUE(player.Sees("pay 20% more")) << "else nobody knows why a symbol pays more than its card said";
  player.Tap("Sail on");
  player.Until("Upgraded pick");
  player.Until([&] { return player.CanTap("option1"); }, "the first stage's end brings one");
  EXPECT_EQ(experience.Visual().Value(), experience.Data().Value());
  ASSERT_EQ(shownMarks.size(), 2u) << "once for the stage and its spins";
  EXPECT_TRUE(std::ranges::is_sorted(shownMarks));
  EXPECT_EQ(shownMarks.back(), game.MidRunShopCurrency().Data().Value());
  EXPECT_EQ(game.PresentStageIndex().Visual().Value(), 0) << "whose coins are still shown";
  EXPECT_TRUE(player.Sees("Stage 2 · " + toll));
  EXPECT_TRUE(player.Sees("4×4 cells")) << "since they decide what to pick";
  player.Tap("option1");
  player.Until("The board grows to 4×4!");
  player.Until([&] { return player.CanTap("spin"); }, "the board waits, and nothing has to be read first");
  EXPECT_TRUE(player.Sees("Stage 2"));
  EXPECT_FALSE(player.Get<ScenesController>().GetLoadedSceneController("StageEndMap"));
}

// Some stages have a spin more anyway.
TEST(StageEnd, TellsWhichSpinsAreExtra) {
  Save save;
  save.WithTheStagePaid();
  const auto bell = platform::Make<engine::NumericValueGameModifier>();
  bell->Id = platform::Guid::New();
  bell->Type = engine::NumericParameterType::StageSpinAmount;
  bell->ToAdd = 1;
  save.Game().ActiveModifiers.RegisterModifier(save.Context(), bell);
  GamePlayer player(save);
  player.Tap("spin");
  player.Until("in 5 spins (1 extra)");
}

TEST(StageEnd, IsHeadedByHowItCameAbout) {
  struct Case {
    int Spins;
    std::int64_t Balance;
    const char* Title;
  };
  for (const auto& [spins, balance, title] : {Case{1, 1, "On the last spin!"},
                                              {2, 1, "Stage cleared!"},
                                              {3, 1, "Cleared early!"},
                                              {3, 0, "All in one spin!"}}) {
    SCOPED_TRACE(title);
    BoardSave save(std::vector<std::string>(6, "Swan"), {6, 1});  // which pay the stage alone
    save.Game().StageData.RemainingStageSpins = spins;
    save.Game().StageData.Balance = balance;
    GamePlayer player(save);
    player.Play(0);
    player.Tap("spin");
    player.UntilOpen("StageEndMap");
    player.Until(title);
  }
}

TEST(StageEnd, TellsByHowLittleTheLastSpinHasPaidIt) {
  GamePlayer player(Save().AfterStages(2).Then([](Save& save) {
    save.Game().Inventory.Symbols().clear();
    for (int i = 0; i < 10; ++i)
      save.Get<engine::EntityFactory>().Create(save.Context(), engine::SymbolMetadataReferences(save.IdOf("Pebble")));
    save.Game().StageData.RemainingStageSpins = 1;
    save.Game().StageData.Balance = engine::GetStageMetadata(save.Context())->GetModifiedCost(save.Context()) - 9;
  }));
  player.Tap("spin");
  player.Until("By a hair: only 1 over");
}

TEST(StageEnd, OnePickFollowsAnotherWithoutTheBoardBetween) {
  Save save;
  save.WithTheStagePaid().Game().StageData.RemainingStageSpins = 2;
  const engine::IGameContext& run = save.Context();
  const auto& rivals = *save.Get<engine::GameMetadataController>().GetQuestionMarkEventById(
      *platform::Guid::Parse("ee98e055-789c-4620-b5ec-6a058d225da0"));
  rivals.Options.front()->PerformChoice(run);  // they owe a pick to whoever has a spin to spare
  save.Get<engine::GameSignalController>().SendSignal(engine::NewStageStartedSignal{run});
  GamePlayer player(save);
  const auto isBoardCovered = [] {
    return static_cast<bool>(robot::FindShown(*platform::TheScenes().Find("Game"), "bagOnCover"));
  };
  player.Tap("spin");
  player.Tap("Sail on");
  player.Tap("option1");
  EXPECT_TRUE(isBoardCovered());
  player.Tap("option1");
  player.Wait(0.1f);
  EXPECT_FALSE(isBoardCovered()) << "where the last one lands";
}

TEST(StageEnd, ItsPageStaysUntilItIsLeft) {
  GamePlayer player(Save().WithTheStagePaid());
  player.Tap("spin");
  player.Until("Paid");
  player.Wait(10);
  player.Tap({540, 1730});
  player.Wait(2);
  EXPECT_FALSE(player.IsOpen("Picker"));
  player.Tap("Sail on");
  player.Until([&] { return player.CanTap("option1"); }, "the stage's pick");
}

TEST(StageEnd, AStopOnItsMapTellsAtATapWhatWaitsThere) {
  GamePlayer player(Save().WithTheStagePaid());
  player.Tap("spin");
  player.Until([&] { return player.CanTap("tellMore"); }, "the map lies open");
  player.Tap({710, 820});
  player.Until("The road ahead");
  EXPECT_TRUE(player.Sees("Stage 2"));
  EXPECT_TRUE(player.Sees("A chest is yours")) << "which the map has shown there";
  player.Tap("Continue");
  player.Tap("Sail on");
}

TEST(StageEnd, CelebratesTheLevelThatItBrings) {
  GamePlayer player(Save().WithTheStagePaid().Then([](Save& save) { save.Player().Progress.XpData.Xp = 18; }));
  PlayerDataController& shown = player.Get<PlayerDataController>();
  const std::int64_t level = shown.PlayerLevelIndex().Data().Value();
  player.Tap("spin");
  player.Until("Paid");
  EXPECT_EQ(shown.PlayerLevelIndex().Visual().Value(), level);
  player.Tap("Sail on");
  player.Until("Level up!");
  player.Until("New");  // a relic
  player.Tap("Continue");
  player.Until([&] { return player.CanTap("option1"); }, "the stage's pick, with no more to read");
  EXPECT_EQ(shown.PlayerLevelIndex().Visual().Value(), level + 1);
}

TEST(StageEnd, TellsOfALevelThatOpensNothingWithoutAnotherPage) {
  GamePlayer player(
      Save().AtLevel(9).WithTheStagePaid().Then([](Save& save) { save.Player().Progress.XpData.Xp = 49; }));
  player.Tap("spin");
  player.Until("Level 11!");
  player.Wait(3);                                                                               // and has been read
  player.ExpectError("GenericCrashlyticsException: [EngineLoggerMediator] Error : Player is");  // of which this save's
                                                                                                // stages know nothing
  player.Restart();
  player.Until([&] { return player.CanTap("option1"); }, "the stage's pick, with no more to read");
  EXPECT_EQ(player.Get<EngineNotificationsContainer>().ClaimableNotifications().Count(), 0)
      << "its rewards are the player's";
}

TEST(StageEnd, ALevelThatWasPassedByHasAPageOfItsOwn) {
  GamePlayer player(
      Save().AtLevel(9).WithTheStagePaid().Then([](Save& save) { save.Player().Progress.XpData.Xp = 49; }));
  player.Tap("spin");
  player.Tap("Sail on");
  player.Until("Level up!");
}

TEST(StageEnd, ATabBelowItsPageOpensAndDoesNotLeaveIt) {
  GamePlayer player(
      Save().AtLevel(4).WithTheStagePaid().Then([](Save& save) { save.Player().Progress.XpData.Xp = 48; }));
  player.Tap("spin");
  player.Until([&] { return player.CanTap("Sail on"); }, "it can be left");
  player.Tap("shopTab");
  player.UntilOpen("Shop");
  const auto& florins = player.Get<PlayerDataController>().SoftCurrency();
  EXPECT_EQ(florins.Visual().Value(), florins.Data().Value()) << "whoever shops sees what is paid";
  player.Tap("returnBackButton");
  player.Wait(1);
  EXPECT_TRUE(player.Sees("Paid"));
  player.Tap("Sail on");
  player.Until([&] { return player.CanTap("option1"); }, "the stage's pick");
}

TEST(StageEnd, ClearedBeforeStillBringsFlorinsAndTellsWhereTheNextStarsAre) {
  const auto expectNext = [](std::int32_t best, std::string_view next) {
    GamePlayer player(Save().WithTheStagePaid().Then([best](Save& save) {
      save.Player().Progress.HeroCatalog.GetOrCreateHeroDataByType(engine::HeroType::StartingHero).LastUnlockedStage =
          best;
      for (int stage = 1; stage <= best; ++stage)
        save(save.Api.ClaimStageMilestone({0, stage, engine::HeroType::StartingHero}));
      save.Player().ClaimableNotifications.clear();
    }));
    player.Tap("spin");
    player.Until(next);
    EXPECT_EQ(player.Sees("for relics"), best > 1) << "before there is a page for them";
    player.Wait(0.5f);
    for (const robot::Overlap& overlap : robot::FindOverlaps())
      EXPECT_EQ(overlap.Below.Path.find("toKeep"), std::string::npos) << overlap.ToString();
  };
  expectNext(1, "next: stage 2");
  expectNext(9, "next: stage 10");
}

TEST(StageEnd, LeavesToTheRunsEndWhatCannotBeSpentInIt) {
  GamePlayer player(Save().AtLevel(6).AfterStages(1).WithTheStagePaid());
  player.Tap("spin");
  player.Until("for the stall");
  EXPECT_FALSE(player.Sees("for relics")) << "though the second stage brings some";
  player.Restart();
  for (const char* const button : {"topBarSettingButton", "New Run", "End this run"}) player.Tap(button);
  player.Until("The run is over");
  robot::Autoplay(player).Until([] { return platform::Node::World().Find("haul")->IsActive(); });
}

TEST(StageEnd, BringsMarksOnlyWhileAStallIsLeft) {
  for (const auto& [cleared, areBrought] : {std::pair(7, true), {8, false}}) {
    GamePlayer player(Save(engine::HeroType::Knight).AfterStages(cleared).WithTheStagePaid());
    player.Tap("spin");
    player.Until("Paid");
    EXPECT_EQ(platform::Node::World().Find("gains")->Find("marks")->IsActive(), areBrought) << cleared;
  }
}

TEST(StageEnd, ARunGivenUpAfterItsStagesLastSpinIsNotLost) {
  GamePlayer player(
      Save().AfterStages(1).WithTheStagePaid().Then([](Save& save) { save.Game().StageData.RemainingStageSpins = 1; }));
  player.Tap("spin");
  player.Until("Paid");
  for (const char* const button : {"topBarSettingButton", "New Run", "End this run"}) player.Tap(button);
  player.Until("The run is over");
  EXPECT_TRUE(player.Sees("Stage 3 of 10"));
  EXPECT_TRUE(player.Sees("0 /"));
}

TEST(StageEnd, AHardStageShowsItsCursesAlsoInAResumedRun) {
  GamePlayer player(Save().AfterStages(5));
  EXPECT_THAT(player.Get<SpecialStageContext>().SpecialStageDisplayTypes().Value(),
              Contains(SpecialStageDisplayType::HardStage));

  const platform::Task<> popup = ShowStageModifiersPopup(player.Get<ScenesController>());
  player.Until("Villains in this stage");
  player.Until("×3");
  player.Until("You own");
  player.Tap("exitButton");
  player.Until([&] { return popup.IsCompleted(); }, "it has closed");
}

TEST(StageEnd, TellsWhoWaitsNextAndInTimeWhoKeepsTheLastStage) {
  for (const auto& [stagesBehind, told] : {std::pair(3, "Stage 5"), {4, "You own"}, {7, "Old Whiskers"}}) {
    SCOPED_TRACE(stagesBehind);
    GamePlayer player(Save().AfterStages(stagesBehind).WithTheStagePaid());
    player.Tap("spin");
    player.Until("Paid");
    player.Until(told);
    EXPECT_EQ(player.Sees("Old Whiskers"), stagesBehind >= 4);
  }
}

TEST(StageEnd, CountsNoneThatLeaveWithTheStageAsHelpInTheNext) {
  Save save;
  save.AfterStages(4).WithTheStagePaid().Game().Inventory.Symbols().clear();
  const auto ballad =
      save.Get<engine::EntityFactory>().Create(save.Context(), engine::SymbolMetadataReferences(save.IdOf("Ballad")));
  const auto lent = platform::Make<engine::TemporalSymbolsGameModifier>(
      platform::Guid::New(), engine::SourceType::StageEndEvent, std::vector{save.IdOf("Ballad")});
  lent->AddedSymbolsInstanceIds = {ballad->InstanceId()};
  save.Game().ActiveModifiers.RegisterModifier(save.Context(), lent);
  GamePlayer player(std::move(save));
  player.Tap("spin");
  player.Until("Bailiff");
  player.Until("You own nothing that helps yet");
  EXPECT_FALSE(player.Sees("You own 1"));
}

TEST(StageEnd, ABossIsAnnouncedByNameAndGoesOnceItsTollIsPaid) {
  Save save;
  save.AfterStages(9);
  auto& symbols = save.Game().Inventory.Symbols();
  std::erase_if(symbols,
                [&](const auto& symbol) { return symbol && symbol->TypeId() != save.IdOf("Dozing Whiskers"); });
  for (int pearls = 0; pearls < 20; ++pearls) {
    save.Get<engine::EntityFactory>().Create(save.Context(), engine::SymbolMetadataReferences(save.IdOf("Pearl")));
  }
  GamePlayer player(save);
  const platform::Task<> popup = ShowStageModifiersPopup(player.Get<ScenesController>());
  player.Until("Villains in this stage");
  EXPECT_TRUE(player.Sees("Old Whiskers"));
  player.Until("You own 20 that help");  // the pearls and a Penny, against the Weasel
  player.Tap("exitButton");
  player.Until([&] { return popup.IsCompleted(); }, "it has closed");

  player.PayTheStage();
  player.Tap("spin");
  player.Until("Old Whiskers lets you pass!");
  player.Until("Others");  // who has earned less than the four that come aboard
  EXPECT_TRUE(player.Sees("to spare"));
  player.Tap("Sail on");
  robot::Autoplay(player).Until([&] { return player.Sees("What a voyage!"); });  // perhaps after a new level
}

TEST(StageEnd, ALaterRunBeginsWithItsOwnRuleAndItsWorlds) {
  Save save(engine::HeroType::Knight);
  save.AfterStages(1).Player().Progress.StatisticsTracker.GamesPlayed = 8;
  GamePlayer player(save);
  Finish(player, player.Get<IGameController>().StartNewGame({.ToHandleGameOver = true}));
  player.Until("Fair Wind");
  EXPECT_TRUE(player.Sees("War Drum"));
  player.Tap("closeButton");
  const auto& foes = player.Get<Foes>();
  EXPECT_EQ(foes.LeaderOf(2)->Name(), "Midges");
  EXPECT_EQ(foes.LeaderOf(9)->Name(), "Robber Baron");
}

TEST(StageEnd, ARuleThatHasPaidIsNamedAmongTheBest) {
  Save save(engine::HeroType::Knight);
  save.AfterStages(1).Player().Progress.StatisticsTracker.GamesPlayed = 8;
  GamePlayer player(save);
  Finish(player, player.Get<IGameController>().StartNewGame({.ToHandleGameOver = true}));
  player.Play(1);
  auto& store = player.Get<EngineHost>().Store();
  const auto run = store.GetCurrentlyActiveGame();
  run->StageData.RemainingStageSpins = 1;
  run->GameSessionData.StagesCompleted = run->StageData.StageMetaDataIndex = 9;
  store.SetGameState(run);
  player.Restart();
  player.Play(0);
  player.PayTheStage();
  player.Tap("spin");
  player.Until("World 1 crossed!");
  player.Until("Fair Wind");
}

TEST(StageEnd, WhoeverWaitsOnAnyRoadCanBeReadOfAsItsRunBegins) {
  for (const char* const language : {"English", "Spanish"}) {
    for (const auto hero : {engine::HeroType::StartingHero, engine::HeroType::Knight, engine::HeroType::CrimeWorld}) {
      for (std::uint32_t runsBefore = 8; runsBefore < 12; ++runsBefore) {
        SCOPED_TRACE(fmt::format("{}, {}, after {} runs", language, platform::ToString(hero), runsBefore));
        Save save(hero);
        save.AfterStages(1).Player().Progress.StatisticsTracker.GamesPlayed = runsBefore;
        GamePlayer player(save, {.Language = language});
        Finish(player, player.Get<IGameController>().StartNewGame({.ToHandleGameOver = true}));
        player.Until([&] { return player.CanTap("closeButton"); }, "it is announced");
        player.Wait(0.5f);
        EXPECT_THAT(robot::IllegibleTexts(), testing::IsEmpty());
      }
    }
  }
}

TEST(StageEnd, ABossAndHisCompanyCanBeReadOfBeforeTheyCome) {
  GamePlayer player(Save().AfterStages(8).WithTheStagePaid());
  player.Tap("spin");
  player.Until("Along with");
  player.Wait(3);
  EXPECT_THAT(robot::IllegibleTexts(), testing::IsEmpty());
}

TEST(StageEnd, AWorldTellsWhoWaitsAndANewcomerOnlyWhoIsFirst) {
  for (const std::uint32_t runsBefore : {2, 3}) {
    Save save;
    save.Player().Progress.StatisticsTracker.GamesPlayed = runsBefore;
    GamePlayer player(std::move(save));
    const platform::Task<bool> greeting = ShowModifiersContentPopup(player.Get<ScenesController>());
    for (const char* const told : {"The Mere", "Stage 1 of 10", "Waiting on the way"}) player.Until(told);
    player.Wait(0.5f);
    EXPECT_EQ(player.Sees("Tap one"), runsBefore > 2);
    player.Tap("closeButton");
    player.Until([&] { return greeting.IsCompleted(); }, "it has closed");
  }
}

TEST(StageEnd, SpecialRulesAreHeadedByTheirDifficulty) {
  GamePlayer player;
  ShowChoicePopup<ModifiersContentSceneController>(player.Get<ScenesController>(), "ModifiersContentPopup",
                                                   std::vector<std::string>{"No herons"}, StageDifficulty::Extreme)
      .Forget();
  player.Until("No herons");
  EXPECT_TRUE(player.Sees(platform::TheLocalization().Translate("Special Stage/Very Hard/Name")));
  EXPECT_FALSE(player.Sees("Only for today's race")) << "that is for tournaments";
  player.Tap("closeButton");
}

TEST(HeroIcon, ShowsTheOldLevelUntilItRisesAndNoneWhileLocked) {
  GamePlayer player;
  auto& icon = platform::Template<HeroIconLevelUpController>("level_up/hero_icon")
                   .Instantiate(*platform::Node::World().Find("stageBar"));
  const auto show = [&](bool isLocked) {
    icon.SetData({"heroes/the_scribe", isLocked, 77, /*HasLevelUp=*/true});
    player.Wait(0.1f);
  };
  show(/*isLocked=*/true);
  EXPECT_FALSE(player.Sees("77"));
  show(/*isLocked=*/false);
  EXPECT_TRUE(player.Sees("77"));
  EXPECT_FALSE(player.Sees("78"));
  icon.PlayLevelUpAnimation();
  player.Until("78");
}

TEST(StageEnd, TheRunMayGoAtAnyMomentOfIt) {
  for (const float seconds : {0.5f, 2.0f, 2.8f, 3.6f}) {
    SCOPED_TRACE(seconds);
    GamePlayer player(Save().WithTheStagePaid());
    player.Tap("spin");
    player.Until("Paid");
    player.Wait(seconds);
    const platform::Task<> unloaded = player.Get<ScenesController>().UnloadGame();
    player.Until([&] { return unloaded.IsCompleted(); }, "the run has gone");
    player.Wait(3);
  }
}

TEST(LevelUp, TellsOfTheFirstThingThatItOpensForTheSameTap) {
  GamePlayer player;
  const platform::Task<bool> shown = ShowHeroLevelUp(
      player.Get<ScenesController>(), {0, 1, {{UnlockFeaturesType::Shop, UnlockFeaturesType::RelicTab}}, {}, {}});
  player.Until("Open chests to find relics");
  player.Tap("Continue");
  player.Until("Look over your relics");
  player.Tap("Continue");
  player.Until([&] { return shown.IsCompleted(); }, "that was all");
}

TEST(LevelUp, AnAdvertDoublesTheCurrenciesOnceAndASkippedOneLeavesTheChoice) {
  using enum sandbox::SimulatedAdverts::Outcome;
  GamePlayer player(Save().WithOffersInRuns().AtLevel(3));
  player.ExpectError("GenericCrashlyticsException: Showing ad Failed");
  player.Get<sandbox::SimulatedAdverts>().Script = {Skip, Watch};
  const auto gemsInTheEngine = [&] {
    const auto refresh = player.Get<GameEngineBridge>().RequestRefreshGameState();
    player.Until([&] { return refresh.IsCompleted(); }, "the engine answers");
    player.Get<PlayerDataController>().SetNewPlayerData(refresh.Result()->Player);
    return player.Get<PlayerDataController>().HardCurrency().Data().Value();
  };
  const std::int64_t gems = gemsInTheEngine();

  const Doubling doubling{Grant("doubling"), {{engine::MetaGameResourceType::HardCurrency, 7}}};
  const platform::Task<bool> doubled =
      ShowHeroLevelUp(player.Get<ScenesController>(), {2, 4, {}, {{ClientRewardType::HardCurrency, 7}}, {doubling}});
  player.Until("Double it");
  EXPECT_FALSE(player.CanTap("Double it")) << "by a finger that taps on";
  player.Until([&] { return player.CanTap("Double it"); }, "it asks");
  EXPECT_FALSE(player.CanTap("heroesTab")) << "which would open behind it";
  player.Tap("Double it");
  player.Wait(1);
  player.Tap("Tap to continue");
  EXPECT_FALSE(doubled.IsCompleted());
  player.Tap("Double it");
  player.Until([&] { return doubled.IsCompleted(); }, "it has closed");

  EXPECT_TRUE(doubled.Result());
  EXPECT_EQ(gemsInTheEngine(), gems + 7);
}

TEST(LevelUp, ShowsAllItsGiftsUntilTheTapAndOffersNoAdvertForWhatCannotBeSpentYet) {
  GamePlayer player{Save().WithOffersInRuns()};
  const platform::Guid box = player.Get<ShopContext>().FreeChestGuid();
  const Doubling doubling{Grant("doubling"), {{engine::MetaGameResourceType::SoftCurrency, 100}}};
  const platform::Task<bool> shown =
      ShowHeroLevelUp(player.Get<ScenesController>(), {0,
                                                       1,
                                                       {},
                                                       {{ClientRewardType::SoftCurrency, 100},
                                                        {.ClientRewardType = ClientRewardType::EquipmentChest,
                                                         .Amount = 1,
                                                         .ChestId = box,
                                                         .Rarity = engine::RarityType::Common}},
                                                       {doubling}});
  player.Until([&] { return player.CanTap("Continue"); }, "it can go on");
  player.Wait(4);
  EXPECT_TRUE(player.Sees("for relics"));
  EXPECT_TRUE(player.Sees("The chests open right after the run."));
  EXPECT_FALSE(player.CanTap("Double it"));
  player.Tap("Continue");
  player.Until([&] { return shown.IsCompleted(); }, "it has closed");
}

TEST(LevelUp, TellsAtATapWhatTheRelicsDoThatItBrings) {
  GamePlayer player;
  const platform::Guid relic = Save().Content.Relics.front()->Id;
  const platform::Task<bool> shown =
      ShowHeroLevelUp(player.Get<ScenesController>(), {0, 1, {}, {{ClientRewardType::Equipment, 1, relic}}, {}});
  player.Until([&] { return player.CanTap("Continue"); }, "it can go on");
  player.Tap("clickArea");
  player.Until([&] { return player.CanTap("close"); }, "the relic's sheet is open");
  EXPECT_FALSE(player.Sees("Not found yet."));
  player.Tap("close");
  player.Tap("Continue");
  player.Until([&] { return shown.IsCompleted(); }, "it has closed");
}

TEST(LevelUp, TheButtonThatGoesOnKeepsItsPlaceBesideAnOfferAndUnderNews) {
  GamePlayer player(Save().AtLevel(3));
  const Doubling doubling{Grant("doubling"), {{engine::MetaGameResourceType::HardCurrency, 7}}};
  const auto placeToGoOn = [&](HeroLevelUpProgressModel model) {
    const platform::Task<bool> shown = ShowHeroLevelUp(player.Get<ScenesController>(), std::move(model));
    player.Until([&] { return player.CanTap("Continue"); }, "it can go on");
    player.Wait(0.5f);
    const platform::Vector2 place = robot::FindTappable("Continue").value().Point;
    player.Tap("Continue");
    player.Until([&] { return shown.IsCompleted(); }, "it has closed");
    return place.Y;
  };
  const ClientRewards gems{{ClientRewardType::HardCurrency, 7}};
  const float beside = placeToGoOn({2, 3, {}, gems, {doubling}});
  EXPECT_NEAR(placeToGoOn({2, 3, {}, gems, {}}), beside, 1);
  EXPECT_NEAR(placeToGoOn({2, 3, {{UnlockFeaturesType::Shop}}, gems, {}}), beside, 1);
}

TEST(LevelUp, ThatAnotherDeviceHasDoubledIsNotDoubledHere) {
  platform::Guid levelUp;
  GamePlayer player(Save().WithOffersInRuns().JustRisenTo(2).Then([&](Save& save) {
    levelUp = save.Player().ClaimableNotifications.front()->Id;
    save.Player().ServedGrants.Add("doubling of level-up " + levelUp.ToString() + "/Resources");
  }));
  player.Until([&] { return player.CanTap("Continue"); }, "it can be left");
  EXPECT_FALSE(player.CanTap("Double it"));

  // The advert was watched before the other device's save came.
  const auto& gems = player.Get<PlayerDataController>().HardCurrency().Data();
  const std::int64_t before = gems.Value();
  const Goods doubling{.Resources = {{engine::MetaGameResourceType::HardCurrency, 7}}};
  const Grant grant("doubling of level-up " + levelUp.ToString());
  EXPECT_FALSE(Finish(player, player.Get<Deliveries>().Give(platform::Make<Order>(grant, doubling))));
  EXPECT_EQ(gems.Value(), before);
}

TEST(LevelUp, IsDoubledOnceAlsoIfTheGameIsClosedOnIt) {
  const auto coinsAfter = [](bool isClosed) {
    GamePlayer player(Save().WithOffersInRuns().JustRisenTo(2));
    const auto coins = [&] { return player.Get<PlayerDataController>().SoftCurrency().Data().Value(); };
    player.Get<sandbox::SimulatedAdverts>().Script = {sandbox::SimulatedAdverts::Outcome::Watch};
    player.Until([&] { return player.CanTap("Double it"); }, "it asks");
    const std::int64_t before = coins();
    player.Tap("Double it");
    player.Until([&] { return coins() > before; }, "it is paid");
    if (isClosed) {
      player.Restart();
      player.Until("Level up!");
      player.Until([&] { return player.CanTap("Continue"); }, "it can be left");
      EXPECT_FALSE(player.CanTap("Double it"));
    }
    std::int64_t mostShown = 0;
    const platform::Subscription counter = player.Get<PlayerDataController>().SoftCurrency().Visual().Subscribe(
        [&](std::int64_t shown) { mostShown = std::max(mostShown, shown); });
    player.Play(0);
    EXPECT_EQ(mostShown, coins()) << "the counter has promised more";
    return coins();
  };
  EXPECT_EQ(coinsAfter(/*isClosed=*/true), coinsAfter(/*isClosed=*/false));
}

}  // namespace
}  // namespace client
