#include "client/contracts/notices.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/run/controls/multiple_spins.h"
#include "client/run/machine/game_state_handler.h"
#include "client/screens/inventory/remove_tokens.h"
#include "client/ui/fader/game_event_system.h"
#include "client/utils/time/game_time.h"
#include "engine/config/worlds/world.h"
#include "engine/logic/modifiers/temporal_symbols.h"
#include "platform/text/localization.h"
#include "platform/ui/input/button.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/game_player.h"

namespace client {

namespace {

std::int64_t SpinsLeft(const GamePlayer& player) { return player.Get<GameDataController>().RemainingSpins().Value(); }

TEST(Stake, CostsAsManySpinsAndIsLoweredWhenTheyRunShort) {
  BoardSave save({"Pebble"}, {3, 3});
  save.AtLevel(7).Game().StageData.RemainingStageSpins = 6;
  GamePlayer player(save);
  player.Play(1);
  const auto stake = player.Get<MultipleSpinsContext>().CurrentSpinAmountNumber();
  player.Tap("stake");
  ASSERT_EQ(stake.Value(), 2);
  player.Until("2 spins for");
  player.Play(2);
  EXPECT_EQ(SpinsLeft(player), 1);
  EXPECT_EQ(stake.Value(), 1);
}

TEST(Stake, TellsWhatItWinsWhereItTakesAllSpinsThatAreLeft) {
  BoardSave save({"Pebble"}, {3, 3});
  save.AtLevel(7).Game().StageData.RemainingStageSpins = 5;
  GamePlayer player(save);
  player.Play(1);
  player.Tap("stake");
  player.Until("2 spins for");
  EXPECT_FALSE(player.Sees("Epic pick"));
  player.Play(1);
  EXPECT_TRUE(player.Sees("Epic pick"));
  player.Tap("stake");
  EXPECT_FALSE(player.Sees("Epic pick"));
}

TEST(Stake, IsNotRefusedBeforeItIsKnownWhatCanBeStaked) {
  BoardSave save({"Pebble"}, {3, 3});
  GamePlayer player(save.AtLevel(7));
  player.Play(1);
  player.Tap("spin");
  player.Until("Skip");
  player.Restart();
  player.Until("Skip");
  EXPECT_TRUE(player.Sees("Stake"));
  EXPECT_FALSE(player.Sees("needs a stage of 4 spins"));
}

TEST(Stake, IsTakenIntoTheNextStageOnlyByASecondTap) {
  Save save;
  save.AtLevel(7).AfterStages(1).WithTheStagePaid().Game().StageData.RemainingStageSpins = 4;
  GamePlayer player(save);
  player.Play(0);
  player.Tap("stake");
  player.Tap("spin");
  player.UntilOpen("StageEndMap");
  player.Play(0);
  ASSERT_EQ(player.Get<MultipleSpinsContext>().CurrentSpinAmountNumber().Value(), 2);
  const std::int64_t all = SpinsLeft(player);
  auto& loop = player.Get<IMainGameStateController>();
  loop.InterruptPreSpinInputState(loop.NextInputState().Value());  // as when a relic is used
  player.Wait(1);
  player.Tap("spin");
  player.Until("Takes 2 spins: tap again");
  player.Wait(1);
  EXPECT_EQ(SpinsLeft(player), all);
  player.Tap("spin");
  player.Until([&] { return SpinsLeft(player) == all - 2; }, "the staked spin");
}

TEST(Stake, IsConfirmedWhereASingleSpinWouldDo) {
  BoardSave save(std::vector<std::string>(9, "Pebble"), {3, 3});
  save.AtLevel(7).Game().StageData.Balance = 46 - (1 + 2) * 9 - 2;
  GamePlayer player(save);
  for (const char* const button : {"spin", "Skip", "stake", "spin", "Skip"}) player.Tap(button);
  player.Until("2 spins for");
  player.Wait(1);
  const std::int64_t left = SpinsLeft(player);
  player.Tap("spin");
  player.Until("Takes 2 spins: tap again");
  EXPECT_EQ(SpinsLeft(player), left);
}

TEST(SpinButton, TellsWhatTheSpinBringsWithTheSatchelAsItIs) {
  BoardSave save({"Pebble", "Pebble"}, {3, 3});
  save.Game().Inventory.RemoveTokens = 1;
  GamePlayer player(save);
  player.Until("usually 2");
  player.Get<RemoveTokenController>().TryRemoveSymbol(save.Game().Inventory.Symbols()[0]->InstanceId).Forget();
  player.Until("usually 1");
  platform::TheLocalization().SetLanguage("Spanish");
  player.Until("suele dar 1");
}

TEST(SpinButton, LooksReadyOnlyWhileItHearsTaps) {
  GamePlayer player{BoardSave({"Pebble"}, {3, 3})};
  player.Play(0);
  const platform::Ptr<platform::Button> spin = platform::Node::World().Find("spin")->Get<platform::Button>();
  EXPECT_TRUE(spin->IsInteractable());
  const platform::Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  EXPECT_FALSE(spin->IsInteractable());
}

TEST(SpinButton, SpinsForWhoeverTapsItWhileTheirSymbolStillFlies) {
  GamePlayer player{BoardSave({"Pebble"}, {3, 3})};
  player.Play(0);
  const platform::Vector2 spin = platform::Node::World().Find("spin")->WorldRect().Center();
  player.Tap("spin");
  player.Tap("option1");
  const std::int64_t left = SpinsLeft(player);
  player.Tap(spin);
  player.Wait(1);
  EXPECT_EQ(SpinsLeft(player), left - 1);
}

TEST(Satchel, OpensForWhoeverTapsItBeforeItHears) {
  GamePlayer player{BoardSave({"Pebble"}, {3, 3})};
  player.Play(0);
  platform::Hold lock = GameEventSystemSingleton::instance()->LockGameEventSystem();
  player.Tap(platform::Node::World().Find("satchel")->WorldRect().Center());
  player.Wait(0.5f);
  lock.Dispose();
  player.Until("Symbols: 1");
}

// A stage that the reels may pay by themselves.
struct NearTheToll : BoardSave {
  NearTheToll() : BoardSave({"Pebble"}, {3, 3}) {
    Game().GameSessionData.StagesCompleted = Game().StageData.StageMetaDataIndex = 6;
    Game().StageData.Balance = engine::GetStageMetadata(Context())->GetModifiedCost(Context()) - 200;
  }
};

void LetTheReelsSpin(GamePlayer& player) {
  player.Play(0);
  player.Tap("Auto");
  player.Tap("accept");
}

TEST(AutoSpin, SpinsOnAfterEachPickUntilItIsStopped) {
  GamePlayer player{NearTheToll()};
  LetTheReelsSpin(player);
  const std::int64_t all = SpinsLeft(player);
  for (int spins = 1; spins <= 2; ++spins) {
    player.Until([&] { return player.CanTap("skip"); }, "the reels have spun");
    EXPECT_EQ(SpinsLeft(player), all - spins);
    player.Wait(1);
    player.Tap("skip");
  }
  player.Until([&] { return platform::Node::World().Find("stop")->IsActive(); }, "they spin on");
  player.Tap(platform::Node::World().Find("stop")->Position());
  player.Play(0);
  const std::int64_t left = SpinsLeft(player);
  player.Wait(5);
  EXPECT_EQ(SpinsLeft(player), left);
}

TEST(AutoSpin, IsStoppedAlsoByATapThatComesAsAPickCoversTheButton) {
  GamePlayer player{NearTheToll()};
  LetTheReelsSpin(player);
  const platform::Vector2 stop = platform::Node::World().Find("stop")->Position();
  player.Until([&] { return player.CanTap("skip"); }, "the reels have spun");
  const std::int64_t left = SpinsLeft(player);
  player.Tap(stop);
  player.Wait(1);
  player.Tap("skip");
  player.Wait(5);
  EXPECT_EQ(SpinsLeft(player), left);
}

TEST(AutoSpin, LeavesAStagesFirstSpinToThePlayer) {
  NearTheToll save;
  save.Game().GameSessionData.StagesCompleted = save.Game().StageData.StageMetaDataIndex = 5;
  save.Game().StageData.RemainingStageSpins = 1;
  save.Game().StageData.Balance = engine::GetStageMetadata(save.Context())->GetModifiedCost(save.Context());
  GamePlayer player(save);
  LetTheReelsSpin(player);
  player.UntilOpen("StageEndMap");
  player.Play(0);
  player.Wait(5);
  const std::int64_t all = SpinsLeft(player);
  EXPECT_EQ(player.Get<GameDataController>().SpinsAmountDoneInThisStage().Value(), 0);
  player.Tap("spin");
  robot::Autoplay between(player);
  between.BeforeTap = [](const platform::Scene& scene) { EXPECT_NE(scene.Name(), "Game"); };  // by hand
  between.Until([&] { return SpinsLeft(player) == all - 2; });
}

TEST(AutoSpin, TakesNoStakeIntoTheNextStageUnasked) {
  NearTheToll save;
  save.AtLevel(7).Game().GameSessionData.StagesCompleted = save.Game().StageData.StageMetaDataIndex = 7;
  save.Game().StageData.RemainingStageSpins = 5;
  save.Game().StageData.Balance = 0;
  GamePlayer player(save);
  player.Play(1);
  player.Tap("stake");
  player.PayTheStage();
  LetTheReelsSpin(player);
  player.UntilOpen("StageEndMap");
  player.Play(0);
  ASSERT_EQ(player.Get<MultipleSpinsContext>().CurrentSpinAmountNumber().Value(), 2);
  const std::int64_t all = SpinsLeft(player);
  player.Wait(3);
  EXPECT_EQ(SpinsLeft(player), all);
  player.Tap("spin");
  player.Until("Takes 2 spins: tap again");
  player.Wait(3);
  EXPECT_EQ(SpinsLeft(player), all);
  player.Tap("Auto");
  player.Tap("spin");
  robot::Autoplay(player).Until([&] { return player.CanTap("spin"); });
  player.Wait(3);
  EXPECT_EQ(SpinsLeft(player), all - 2) << "it was on, and the tap has ended it";
}

TEST(AutoSpin, AsksWhoeverHasStakedBeforeWhereMoreCanBeStakedAndThatIsAllThatIsLeft) {
  struct {
    int Taps;  // on the stake: the second takes it back
    int Spins, Left;
    const char* Asks;
  } const cases[] = {{0, 4, 1, ""}, {2, 4, 2, "It waits for you"}, {1, 5, 2, "Takes 2 spins: tap again"}};
  for (const auto& [taps, spins, left, asks] : cases) {
    SCOPED_TRACE(taps);
    NearTheToll save;
    save.Game().GameSessionData.StagesCompleted = save.Game().StageData.StageMetaDataIndex = 7;
    save.AtLevel(7).Game().StageData.RemainingStageSpins = spins;
    save.Game().StageData.Balance = 0;
    GamePlayer player(save);
    player.Play(1);
    for (int tap = 0; tap < taps; ++tap) player.Tap("stake");
    LetTheReelsSpin(player);
    player.Tap("skip");
    player.Wait(5);
    EXPECT_EQ(SpinsLeft(player), left);
    for (const char* const question : {"It waits for you", "Takes 2 spins: tap again"})
      EXPECT_EQ(player.Sees(question), question == std::string_view(asks)) << question;
  }
}

TEST(AutoSpin, LeavesALastSpinToWhoeverHasARelicReady) {
  for (const bool hasRelic : {false, true}) {
    NearTheToll save;
    save.Game().StageData.RemainingStageSpins = 2;
    if (hasRelic) {
      const engine::RelicMetadataReferences press(save.IdOf("Copying Press"));
      save.OwningEveryRelic().Get<engine::EntityFactory>().Create(save.Context(), press);
    }
    GamePlayer player(save);
    player.Play(0);
    LetTheReelsSpin(player);
    player.Tap("skip");
    player.Wait(5);
    EXPECT_EQ(SpinsLeft(player), hasRelic ? 1 : 0);
  }
}

TEST(AutoSpin, HurriesNoSpinThatDecidesItsStageNorAnyAgainstABoss) {
  constexpr int Boss = 9;
  for (const auto& [stage, spins, hurries] : {std::tuple(6, 3, true), {6, 1, false}, {Boss, 3, false}}) {
    SCOPED_TRACE(testing::Message() << spins << " spins in stage " << stage);
    NearTheToll save;
    save.Game().GameSessionData.StagesCompleted = save.Game().StageData.StageMetaDataIndex = stage;
    save.Game().StageData.RemainingStageSpins = spins;
    if (const auto& foes = engine::GetStageMetadata(save.Context())->ChallengeData) {
      save.Game().ActiveModifiers.RegisterModifier(
          save.Context(), platform::Make<engine::TemporalSymbolsGameModifier>(
                              foes->TemporalModiferId, engine::SourceType::StageStartEvent, foes->TemporalSymbols));
    }
    GamePlayer player(save);
    player.Play(0);
    const float ordinary = GameTime::TimeScale();
    LetTheReelsSpin(player);
    player.Until([&] { return SpinsLeft(player) < spins; }, "the reels spin");
    EXPECT_EQ(GameTime::TimeScale() > ordinary, hurries);
  }
}

TEST(AutoSpin, IsThereInEveryStageOnceItHasBeenSeenAndAsksOnlyTheFirstTime) {
  GamePlayer player{NearTheToll()};
  player.Play(0);
  auto& store = player.Get<EngineHost>().Store();
  const auto run = store.GetCurrentlyActiveGame();
  run->GameSessionData.StagesCompleted = run->StageData.StageMetaDataIndex = 0;
  store.SetGameState(run);
  player.Restart();
  player.Play(0);
  LetTheReelsSpin(player);
  player.Until([&] { return platform::Node::World().Find("stop")->IsActive(); }, "they spin");
  player.Tap(platform::Node::World().Find("stop")->Position());
  player.Play(0);
  const std::int64_t left = SpinsLeft(player);
  player.Tap("Auto");
  player.Until([&] { return SpinsLeft(player) < left; }, "a spin is made");
}

TEST(AutoSpin, IsExplainedToWhoHasSpunALotWithoutIt) {
  NearTheToll save;
  save.Player().Progress.StatisticsTracker.SpinAmount = 50;
  GamePlayer player(std::move(save));
  player.Until("It spins for you");
  LetTheReelsSpin(player);
  EXPECT_FALSE(player.Sees("It spins for you"));
}

TEST(AutoSpin, OfTheLastVisitFollowsTheFirstSpinByHand) {
  GamePlayer player{NearTheToll()};
  LetTheReelsSpin(player);
  player.Until([&] { return player.CanTap("skip"); }, "the reels have spun");
  player.Restart();
  robot::Autoplay(player).Until([&] { return player.CanTap("skip"); });
  player.Tap("skip");
  const std::int64_t left = SpinsLeft(player);
  player.Wait(5);
  ASSERT_EQ(SpinsLeft(player), left);
  EXPECT_TRUE(platform::Node::World().Find("auto/wanted")->IsActive());
  player.Tap("spin");
  player.Tap("skip");
  player.Until([&] { return SpinsLeft(player) == left - 2; }, "they spin on");
}

TEST(AutoSpin, HasItsPlaceBesideTheTabs) {
  NearTheToll save;
  save.AtLevel(8);
  GamePlayer player(save, {.Height = 2400});
  player.Play(0);
  player.Wait(1);
  EXPECT_TRUE(player.CanTap("mapTab") && player.CanTap("Auto"));
  const auto heightOf = [](const char* button) { return platform::Node::World().Find(button)->WorldRect().Center().Y; };
  EXPECT_NEAR(heightOf("auto"), heightOf("mapTab"), 20);
}

TEST(AutoSpin, GoesOnBelowWhatPassesByItself) {
  GamePlayer player{NearTheToll()};
  LetTheReelsSpin(player);
  player.Get<IToastProvider>().RequestToShowPurchaseSuccessfully();
  player.Until([&] { return player.CanTap("skip"); }, "the reels have spun");
  const std::int64_t left = SpinsLeft(player);
  player.Wait(1);
  player.Tap("skip");
  player.Until([&] { return SpinsLeft(player) < left; }, "they spin on");
}

}  // namespace

}  // namespace client
