/*
 * Starts the sandboxed game under ordinary and awkward conditions, and checks that it reaches a
 * playable board or stops with a message that names the cause. Tests prepare a home, a save or a
 * setting, let a robot player tap and wait through the start, and then compare the game's state or
 * the text on the screen. Errors that a test provokes are announced to the player, because an
 * unannounced one makes the next wait throw. What lies on disk or in the preferences has to be in
 * place before the game's own start runs.
 */
#include <filesystem>
#include <fstream>
#include <sstream>

#include "app/sandboxed/sandboxed_game.h"
#include "client/analytics/debug/console_log.h"
#include "client/integration/bridge/game_engine_bridge.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/player_data.h"
#include "client/showcase/showcase.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/files.h"
#include "platform/device/application_events.h"
#include "platform/device/preferences.h"
#include "platform/scene/assets.h"
#include "platform/scene/validation.h"
#include "sandbox/server/stand_in_server.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"

namespace client {

namespace {

using platform::PerApplication;
using platform::Preferences;
using testing::HasSubstr;
using testing::Not;
using testing::ThrowsMessage;

// Returns a game that calls `prepare` when the application is new, before anything else.
platform::Game GameAfter(std::function<void()> prepare) {
  platform::Game game = app::SandboxedGame(app::Tutorial::LeftOut);
  // The capture copies the old start function before the assignment replaces it, so the wrapper
  // calls the game's own start and not itself.
  game.Start = [prepare, start = game.Start](const platform::Launch& launch) {
    prepare();
    start(launch);
  };
  return game;
}

// Gathers the player's id, the number of the run, its spins and its currency. The tuple holds
// copies, so one taken before a restart can still be compared when the controllers it was read
// from are gone. The spins have index 2, which a test below reads by position.
auto PlayerAndRun(const GamePlayer& player) {
  GameDataController& run = player.Get<GameDataController>();
  return std::tuple(player.Get<PlayerDataController>().PlayerId().Value(), run.LastGameDto().Value()->RunNumber,
                    run.TotalSpinAmountInGame().Value(), run.StageCurrency().Data().Value());
}

// Closes the day's gift, which opens first, and waits for the board.
void UntilTheBoardWaits(robot::Player& player) {
  player.Until(
      [&] {
        // This runs at every poll, so the wait succeeds whether a window is open, opens a little
        // later or doesn't open at all.
        if (player.CanTap("close")) player.Tap("close");
        return player.CanTap("spin");
      },
      "the board waits");
}

TEST(Assets, NoneHasAProblem) {
  const GamePlayer player;
  RegisterShowcase();
  // Matching the lines themselves rather than their number makes a failure print the problems that
  // were found.
  EXPECT_THAT(platform::ValidateAssets().Lines(), testing::IsEmpty());
}

TEST(Start, FindsThePlayerAndTheRunAgain) {
  for (const bool isOffline : {false, true}) {
    GamePlayer player({.Launch = {"", isOffline}});
    EXPECT_THAT(player.Get<DescriptionParser>().ParseDescription("<#frog>"), Not(HasSubstr("tint"))) << "it is theirs";
    player.Tap("spin");
    // The count has to reach 1 before the snapshot. Taken earlier, the snapshot could hold 0 spins
    // and differ from the restarted game for no other reason.
    player.Until([&] { return player.Get<GameDataController>().TotalSpinAmountInGame().Value() == 1; }, "it has spun");
    const auto before = PlayerAndRun(player);
    player.Restart();
    EXPECT_EQ(PlayerAndRun(player), before);
  }
}

// A copy of the home is what a kill at that moment would leave.
TEST(Start, AKillInTheMiddleOfASpinLosesNothing) {
  // Both homes are declared before the player and so outlive each game that runs in them.
  const TemporaryHome home, leftBehind;
  std::optional<GamePlayer> player(std::in_place, robot::Options{.Launch = {home.Path}});
  player->Tap("spin");
  player->Wait(0.2f);
  // The folder is copied while the first game still runs, so nothing that it writes on its way out
  // can reach the copy. Without the recursive option, files in subfolders aren't taken along.
  std::filesystem::copy(home.Path, leftBehind.Path);
  const auto before = PlayerAndRun(*player);
  player.reset();
  player.emplace(robot::Options{.Launch = {leftBehind.Path}, .Seed = 2});
  // Two games without a spin would be equal as well. The count of 1 proves that the interrupted
  // spin was already part of what is compared.
  EXPECT_EQ(std::get<2>(before), 1);
  EXPECT_EQ(PlayerAndRun(*player), before);
}

TEST(Start, ASavedHeroGetsARunOfTheirOwn) {
  Save save(engine::HeroType::Knight);
  // The saved run is ended first, so the start has to open a new one and pick the hero for it from
  // the save.
  save(save.Api.EndGame({}));
  const GamePlayer player(save);
  EXPECT_EQ(player.Get<GameDataController>().CurrentHero(), engine::HeroType::Knight);
}

// An update of the content may lock a hero who is selected.
TEST(Start, AHeroWhoIsLockedGivesWayToTheFirst) {
  Save save;
  save(save.Api.EndGame({}));
  // The hero is written straight into the saved player, without anything that would unlock them,
  // so the save names a hero who can't be played.
  save.Player().SetSelectedHero(engine::HeroType::Knight);
  const GamePlayer player(save);
  EXPECT_EQ(player.Get<GameDataController>().CurrentHero(), engine::HeroType::StartingHero);
}

TEST(Start, PlaysThoughTheServerLetsItDown) {
  using enum sandbox::ServerCondition;
  for (const auto condition : {Late, Refusing, RubbishPage, Gone}) {
    SCOPED_TRACE(static_cast<int>(condition));
    robot::Player player(app::SandboxedGame(app::Tutorial::LeftOut));
    // The four conditions need not report the same errors, so whatever is logged is accepted. What
    // counts is that the board comes and a spin is counted.
    player.ExpectAnyError();
    // The server lives in the global scene, which has to exist first, so the condition is set
    // after the player is made and before the first wait.
    platform::TheScenes().Global().Get<sandbox::StandInServer>().SetCondition(condition);
    UntilTheBoardWaits(player);
    player.Tap("spin");
    player.Until([] { return GameDataController::Instance().Value()->TotalSpinAmountInGame().Value() == 1; },
                 "it has spun");
  }
}

TEST(Start, SaysWhichFileOfContentIsBroken) {
  const TemporaryHome content;
  std::filesystem::copy(platform::SourcePath("content"), content.Path, std::filesystem::copy_options::recursive);
  // Opening the stream empties the file, and the temporary closes it at the end of this statement,
  // so the lone brace is on disk before the game reads it.
  std::ofstream(content.Path + "/symbols/lily.json") << "{";
  robot::Player player(GameAfter([&] {
    // The settings are replaced before the game's own start, which points it at the damaged copy
    // and leaves the source content untouched.
    platform::TheAssets().Add("data/settings.yaml", "ServiceSettings: {contentFolder: " + content.Path + "}");
  }));
  // Nothing has been announced yet, so the error about the file surfaces here as a failure. The
  // errors that follow from it are announced next, and then the name of the file must also appear
  // on the screen.
  EXPECT_THAT([&] { player.Wait(1); }, ThrowsMessage<robot::Failure>(HasSubstr("lily.json")));
  player.ExpectError("PlayerId is null");
  player.ExpectError("Cannot represent the given id");
  player.Until("lily.json");
  player.Tap("Quit");
  EXPECT_TRUE(player.HasEnded());
}

TEST(Start, TellsOfADamagedSaveAndKeepsItsText) {
  robot::Player player(
      GameAfter([] { PerApplication<Preferences>().SetString(platform::OfPlayer("PlayerKey"), "{broken"); }));
  player.ExpectError("GenericCrashlyticsException: [EngineLoggerMediator] Error : PlayerKey is damaged");
  player.ExpectError("Cannot represent the given id");
  player.ExpectError("PlayerId is null");
  player.Tap("Play on");
  UntilTheBoardWaits(player);
  // The check waits until the board is up, so it also shows that the new game's saving has left
  // the damaged text alone.
  EXPECT_EQ(PerApplication<Preferences>().GetString("PlayerKey.damaged"), "{broken");
}

TEST(Start, LeavesOutEmptyEntriesOfTheOrderBook) {
  robot::Player player(GameAfter([] {
    PerApplication<Preferences>().SetString(platform::OfDevice("StoreOrders"),
                                            R"({"Orders": [null], "Payments": [null]})");
  }));
  UntilTheBoardWaits(player);
}

TEST(Start, TellsOfAFileOfSavesThatIsCutOff) {
  const TemporaryHome home;
  // The entry breaks off after the first character of its value, as if writing had stopped there.
  std::ofstream(home.Path + "/preferences") << "preferences 1\ntext 9 4000 PlayerKey {";
  robot::Player player(app::SandboxedGame(app::Tutorial::LeftOut), {.Launch = {home.Path}});
  player.ExpectError("Cannot read all of the preferences");
  player.Tap("Play on");
  UntilTheBoardWaits(player);
}

TEST(Start, TheConsoleHasOnlyErrorsUntilSevenTapsInTheCorner) {
  GamePlayer player;
  player.ExpectError("The reels have jammed");
  std::ostringstream console;
  const ConsoleLog log(console);
  platform::Log::Info("A quiet line");
  platform::Log::Error("The reels have jammed");
  // The quiet line was logged before these taps and must stay out of the console, while the error
  // passed without them. The loud line comes after the seventh tap and must appear.
  for (int tap = 0; tap < 7; ++tap) player.Tap("debugCorner");
  platform::Log::Info("A loud line");
  EXPECT_THAT(console.str(), testing::AllOf(Not(HasSubstr("quiet")), HasSubstr("jammed"), HasSubstr("loud")));
  EXPECT_TRUE(player.CanTap("Send Bug Report"));
}

TEST(Start, TheScreenMaySleepWhenNobodyPlays) {
  GamePlayer player;
  player.Wait(61);
  // After 61 seconds without a tap the request to stay awake has lapsed. A single tap brings it
  // back, with no wait in between.
  EXPECT_FALSE(platform::TheApplicationEvents().WantsScreenAwake);
  player.Tap("spin");
  EXPECT_TRUE(platform::TheApplicationEvents().WantsScreenAwake);
}

TEST(Start, EndsQuietlyWithAReportOnItsWay) {
  GamePlayer player;
  player.ExpectError("GenericCrashlyticsException: An exception occurred (a tester)");
  const auto report = CrashlyticsBridge::SendBugReportData("a tester", /*forceSend=*/true);
  // If the report were already complete, quitting would prove nothing, so the test stops here in
  // that case.
  ASSERT_FALSE(report.IsCompleted());
  EXPECT_NO_THROW(player.Quit());
}

TEST(Start, RefusesAHomeThatIsInUseOrCannotBeWrittenTo) {
  const TemporaryHome home;
  // Returns a callable instead of starting at once, because the matcher has to make the call
  // itself to catch the exception. The folder is captured by value and so outlives this helper's
  // parameter.
  const auto startIn = [](std::string folder) { return [folder] { robot::Robot(Showcase(), {.Launch = {folder}}); }; };
  const platform::HomeLock otherGame(home.Path);
  EXPECT_THAT(startIn(home.Path), ThrowsMessage<platform::Exception>(HasSubstr("running already")));
  EXPECT_THAT(startIn(home.Path + "/lock/home"),
              ThrowsMessage<platform::Exception>(HasSubstr("cannot keep its saves")));
}

}  // namespace

}  // namespace client
