#include <sstream>

#include "client/contracts/run/game_controller.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/run/machine/spin_events.h"
#include "client/ui/scenes/scenes_controller.h"
#include "engine/config/worlds/world.h"
#include "engine/model/run/input_states.h"
#include "robot/sight.h"
#include "tests/client/run/board_save.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/trapdoor.h"

namespace client {

namespace {

using testing::HasSubstr;

engine::Game& EnginesRun(const GamePlayer& player) {
  return *player.Get<EngineHost>().Store().GetCurrentlyActiveGame();
}

void ExpectShownAsTheEngineHasIt(const GamePlayer& player) {
  auto& game = player.Get<GameDataController>();
  const engine::Game& run = EnginesRun(player);
  EXPECT_EQ(game.StageCurrency().Visual().Value(), run.StageData.Balance);
  EXPECT_EQ(game.RemainingSpins().Value(), run.StageData.RemainingStageSpins);
  EXPECT_EQ(game.MidRunShopCurrency().Visual().Value(), run.Inventory.InGameCurrencyAmount);
  EXPECT_EQ(player.Get<PlayerDataController>().HardCurrency().Visual().Value(),
            player.Get<EngineHost>().Store().GetPlayerState()->Resources.GetValueByType(
                engine::MetaGameResourceType::HardCurrency));
}

// Plays by tapping, from the first spin to the board of the next run. `beforeSpin` may change the course of the run.
std::string PlayARun(GamePlayer& player, const std::function<void()>& beforeSpin) {
  std::ostringstream report;
  robot::Autoplay autoplay(player, &report);
  autoplay.BeforeTap = [&](const platform::Scene& scene) {
    if (scene.Name() != "Game") return;
    ExpectShownAsTheEngineHasIt(player);
    beforeSpin();
  };
  autoplay.Runs(1);
  EXPECT_EQ(EnginesRun(player).GameSessionData.StagesCompleted, 0);
  return report.str();
}

TEST(WholeRun, ANewcomerLoses) {
  GamePlayer player;
  const auto loseInTheFifthStage = [&player] {
    engine::Game& run = EnginesRun(player);
    if (run.GameSessionData.StagesCompleted < 4) return player.PayTheStage();
    run.StageData.Balance = -10'000;
    player.Get<GameDataController>().StageCurrency().SetData(run.StageData.Balance);
  };
  EXPECT_THAT(PlayARun(player, loseInTheFifthStage),
              testing::AllOf(HasSubstr("Level up!"), HasSubstr("Out of spins"), HasSubstr("The run is over")));
}

TEST(WholeRun, AWorldIsCleared) {
  GamePlayer player(Save().OwningEveryRelic());
  EXPECT_THAT(PlayARun(player, [&player] { player.PayTheStage(); }), HasSubstr("What a voyage!"));
  EXPECT_EQ(player.Get<GameDataController>().WorldIndex(), 1);
  EXPECT_THAT(EventsSent(player, "new_game_started").back(), HasSubstr("WorldIndex=1"));
}

TEST(RunLoop, WhatASpinHasUpgradedIsKnownBeforeTheNextAnswer) {
  GamePlayer player(BoardSave(std::vector<std::string>(9, "Rain Cloud"), {3, 3}));
  player.Play(0);
  player.Tap("spin");
  player.Until([&] { return player.CanTap("option1"); }, "a pick follows");
  int upgraded = 0;
  for (const auto& symbol : EnginesRun(player).Inventory.Symbols()) {
    upgraded += symbol->References.IsUpgraded();
    EXPECT_EQ(player.Get<SpinContext>().GetSymbol(symbol->InstanceId)->IsUpgraded, symbol->References.IsUpgraded());
  }
  EXPECT_GT(upgraded, 0);
}

TEST(RunLoop, NothingTellsOfAPaidTollWhileTheReelsTurn) {
  Save save;
  save.AtLevel(7).AfterStages(2).WithQuestsUnderWay().Game().StageData.RemainingStageSpins = 4;
  const auto hundredSpins = *platform::Guid::Parse("dbaa36ba-cb59-5f4e-bfcc-c6b5dcab21da");  // an achievement
  save.Player().Achievements->GetAchievementProgressData(hundredSpins).CurrentProgress = 98;
  GamePlayer player(save);
  player.Play(1);
  player.PayTheStage();
  player.Wait(1);
  std::vector<std::string> known = robot::VisibleTexts();
  known.insert(known.end(), {"2", "Spun: 2"});  // spins left and done
  VisualResource<std::int64_t>& stages = player.Get<GameDataController>().StageCompletedIndex();
  player.Tap("spin");
  player.Until([&] { return stages.Data().Value() > stages.Visual().Value(); }, "the engine has answered");
  for (int moment = 0; moment < 5; ++moment) {
    EXPECT_THAT(robot::VisibleTexts(), testing::IsSubsetOf(known));
    player.Wait(0.1f);
  }
}

TEST(RunLoop, APopupThatOpensWhileTheRunIsReplacedGoesWithIt) {
  GamePlayer player(Save().AtLevel(1));
  ScenesController& scenes = player.Get<ScenesController>();
  bool wasOpened = false;
  const auto late = scenes.OpenedScenesIndex().ObserveRemove().Subscribe([&](const auto&) {
    if (scenes.OpenedScenesIndex().Contains(SceneConsts::NavigationBar)) return;
    if (!std::exchange(wasOpened, true)) scenes.Show("DifficultyStageModifiers").Forget();
  });
  const platform::Task<> replaced = player.Get<IGameController>().StartNewGame({.ToHandleGameOver = true});
  player.Until([&] { return replaced.IsCompleted(); }, "the next run is there");
  EXPECT_TRUE(wasOpened);
  EXPECT_FALSE(player.IsOpen("DifficultyStageModifiers"));
}

TEST(RunLoop, ARunThatIsRefusedLeavesNoEmptyScreen) {
  GamePlayer player{Save(engine::HeroType::Knight)};
  player.Play(0);
  const auto level = [&]() -> std::int32_t& {
    return player.Get<EngineHost>().Store().GetPlayerState()->Progress.XpData.Level;
  };
  const std::int32_t levelOfTheHero = std::exchange(level(), 0);
  for (const char* const error :
       {"GenericCrashlyticsException: [EngineLoggerMediator] Error : Attempted to start a game",
        "GenericCrashlyticsException: received Invalid Response Fail", "Could not start new game from server: Fail",
        "GenericCrashlyticsException: FailedToStartNewGame"})
    player.ExpectError(error);
  player.Tap("topBarSettingButton");
  player.Tap("newGameButton");
  player.Until("Something went wrong");
  level() = levelOfTheHero;
  player.Tap("Play on");
  player.Play(1);
}

TEST(RunLoop, ASpinThatIsRefusedLeavesNoDeadBoard) {
  GamePlayer player;
  player.Play(0);
  const auto spins = [&] { return player.Get<GameDataController>().RemainingSpins().Value(); };
  const auto spinsBefore = spins();
  // The engine's run now waits for something else, and the screen doesn't know it.
  const auto question = platform::Make<engine::PreRelicPickInputState>();
  EnginesRun(player).InputQueue.AddNewInputState(question, /*isFirst=*/true);
  player.ExpectError(
      "GenericCrashlyticsException: [EngineLoggerMediator] String Exception : failed to execute command");
  player.ExpectError("GenericCrashlyticsException: received Invalid Response Fail");
  player.Tap("spin");
  player.Play(1);
  EXPECT_EQ(spins(), spinsBefore - 1);
}

TEST(RunLoop, AQuestionWhoseScreenFailsIsPutAgain) {
  Save save;
  GamePlayer player(WithTrapdoor(StartingFrom(save)));
  player.Play(0);
  player.Get<Trapdoor>().Opens = 1;
  std::vector<std::string> reports;
  const platform::LogListener listener([&reports](const platform::LogEntry& entry) {
    if (entry.IsError()) reports.push_back(entry.Text);
  });
  player.ExpectError(Trapdoor::Report);
  player.Tap("spin");
  player.Play(1);
  EXPECT_THAT(reports, testing::ElementsAre(HasSubstr("(EntityPickInputState)")));
  EXPECT_FALSE(player.IsOpen("ModifiersContentPopup"));
  ExpectShownAsTheEngineHasIt(player);
}

TEST(RunLoop, WhatFailsAgainIsToldOfAndLeavesTheRestOfTheGameWithinReach) {
  Save save;
  save.AtLevel(3);
  GamePlayer player(WithTrapdoor(StartingFrom(save)));
  player.Play(0);
  player.Get<Trapdoor>().Opens = 2;
  player.ExpectError(Trapdoor::Report);
  player.Tap("spin");
  player.Until("Something went wrong here. Your run is safe.");
  player.Tap("topBarSettingButton");
  player.Tap("close");
  player.OpenTab("Levels");
  player.Tap("exitButton");
  player.Tap("Play on");
  player.Play(1);
  EXPECT_EQ(player.Get<GameDataController>().TotalSpinAmountInGame().Value(), 2);
}

TEST(RunLoop, ARunThatIsLeftInTheMiddleOfAQuestionAsksNoMore) {
  GamePlayer player;
  player.Play(0);
  player.Tap("spin");
  player.Until([&] { return player.CanTap("option1"); }, "a symbol is on offer");
  const platform::Task<> replaced = player.Get<IGameController>().StartNewGame({.ToHandleGameOver = true});
  player.Until([&] { return replaced.IsCompleted(); }, "the next run is there");
  player.Play(1);
}

struct FailingEvents final : BaseSpinEventHandler<engine::IGameEvent> {
  bool IsBlockingInput() const override { return false; }
  platform::Task<> HandleInternal(platform::Ref<const engine::IGameEvent>, SpinContext&) override {
    ++Failures;
    throw platform::Exception("Nobody can play this");
    co_return;
  }
  int Failures = 0;
};

TEST(RunLoop, ASpinGoesOnPastWhateverCannotBePlayed) {
  GamePlayer player{BoardSave({"Pen Cutter", "Pen Cutter", "Reed"}, {2, 2})};
  player.Play(0);
  FailingEvents failing;
  player.ExpectAnyError();
  {
    const platform::Hold planted = player.Get<SpinEventsController>().OverrideHandler(failing);
    player.Tap("spin");
    player.Play(0);
  }
  EXPECT_GT(failing.Failures, 2);
  ExpectShownAsTheEngineHasIt(player);
  player.Play(1);
}

}  // namespace

}  // namespace client
