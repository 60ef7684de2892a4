// Accidents that aren't the player's fault and must cost them nothing.
#include <filesystem>
#include <fstream>

#include "client/integration/engine_host/engine_host.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/store/deliveries.h"
#include "client/state/store/iap_manager.h"
#include "client/state/store/orders.h"
#include "client/state/store/products.h"
#include "engine/model/notifications/tournament.h"
#include "engine/model/player/player.h"
#include "platform/core/files.h"
#include "platform/core/per_application.h"
#include "platform/device/preferences.h"
#include "platform/scene/scenes.h"
#include "sandbox/server/stand_in_server.h"
#include "sandbox/services/simulated_adverts.h"
#include "sandbox/services/simulated_store.h"
#include "tests/client/support/journal.h"
#include "tests/endurance/moments.h"
#include "tests/endurance/trials.h"
#include "tests/support/online_bench.h"

namespace endurance {
namespace {

namespace fs = std::filesystem;
using namespace std::chrono_literals;
using client::GamePlayer;
using client::Save;
using client::TemporaryHome;

// For launches that go on with what a home already holds. The tests pass a Save instead where they
// need a prepared player.
platform::Game Game() { return app::SandboxedGame(app::Tutorial::LeftOut); }

// The error is one that the test provokes on purpose, so the robot must not fail over it.
robot::Options In(const std::string& home, const std::string& expectedError) {
  robot::Options options{.Launch = {home}};
  options.ExpectedErrors.push_back(expectedError);
  return options;
}

// A copy of the home as it would be if the game were killed now.
struct Killed {
  // The Moments object lives only for this statement, and its destructor takes the copy. A save
  // that is renamed meanwhile adds an earlier copy, which is why Home returns the last one. Don't
  // create a Killed while another Moments exists, because this one would end its watch.
  explicit Killed(const std::string& home) { const Moments last(home, Copies.Path); }
  std::string Home() const { return Moments::In(Copies.Path).back(); }

  const TemporaryHome Copies;
};

// Goes through the global scene and so reads the game that is running now. A game must be open,
// and the reference shouldn't be kept across a restart.
engine::Player& SavedPlayer() {
  return *platform::TheScenes().Global().Get<client::EngineHost>().Store().GetPlayerState();
}
std::int64_t Gems() { return SavedPlayer().Resources.GetValueByType(engine::MetaGameResourceType::HardCurrency); }

// This text matches every error. One is expected, because the player's level is higher than their stages allow.
const std::string AnyRemark;

// The payment must count exactly once: a restart that shows 0 or 400 additional gems instead of
// 200 fails. The first round copies the home without further play, the second only after some.
TEST(Mishap, AFullDeviceIsToldOfAndForgetsNoPayment) {
  for (const bool hasRoomAgain : {false, true}) {
    SCOPED_TRACE(hasRoomAgain);
    const TemporaryHome home;
    GamePlayer player(Save(), In(home.Path, "The preferences were not saved"));
    // Without a server, the gems can't reach the second launch by way of an upload.
    player.Get<sandbox::StandInServer>().SetCondition(sandbox::ServerCondition::Gone);
    const std::int64_t before = Gems();

    platform::PerApplication<platform::Preferences>().Save();  // waits for a save that is still being written
    const std::string draft = home.Path + "/preferences.new";
    fs::create_directory(draft);  // a folder with this name keeps the game from writing the new file
    player.Get<sandbox::SimulatedStore>().Deliver("com.tarnzel.quillmere.pouch_of_gems", "paid on a full device");
    player.Until("Your progress isn't being kept");
    EXPECT_EQ(Gems(), before + 200);
    fs::remove(draft);
    if (hasRoomAgain) player.Play(1);
    // Copied before the game quits, so that nothing that is written on quitting can help the
    // restart.
    const Killed killed(home.Path);
    player.Quit();

    GamePlayer again(Game(), {.Launch = {killed.Home()}});
    again.Wait(2);
    EXPECT_EQ(Gems(), before + 200);
  }
}

// The room comes back either while the game is open or while it is paused. In both cases the run
// has to reach the disk although nobody taps.
TEST(Mishap, AFullDeviceThatGetsRoomSavesWithoutAnotherMove) {
  for (const bool makesRoomElsewhere : {false, true}) {
    SCOPED_TRACE(makesRoomElsewhere);
    const TemporaryHome home;
    GamePlayer player(Save().WithTheStagePaid(), In(home.Path, "The preferences were not saved"));
    platform::Preferences& preferences = platform::PerApplication<platform::Preferences>();
    preferences.Save();
    const std::string draft = home.Path + "/preferences.new";
    fs::create_directory(draft);
    // A change outside the run gives the first save something to fail on.
    preferences.SetInt(platform::OfDevice("a change"), 1);
    preferences.Save();
    player.Until("Your progress isn't being kept");
    // The notice has to go first. Otherwise the wait after the spin would be satisfied by the old
    // notice and not by a new one.
    player.Until([&] { return !player.Sees("Your progress isn't being kept"); }, "the notice has gone");
    player.Tap("spin");
    player.Tap("Sail on");
    player.Until("Your progress isn't being kept");
    player.Play(0);

    if (makesRoomElsewhere) player.Pause();
    fs::remove(draft);
    makesRoomElsewhere ? player.Resume() : player.Wait(6);
    const std::string run = preferences.GetString("GamesKey");
    // A second object reads the file itself, whereas the game's own preferences know the run even
    // if it was never written.
    EXPECT_EQ(platform::Preferences(home.Path + "/preferences").GetString("GamesKey"), run);
  }
}

// The clock is turned away and back again, once forwards first and once backwards first. With 30,
// the game is 30 days ahead after the first turn and right again after the second.
TEST(Mishap, AClockThatIsSetWhileTheGameIsOpenEndsNoSeasonThatWasPaidFor) {
  for (const double days : {30, -30}) {
    SCOPED_TRACE(days);
    GamePlayer player(Save().AtLevel(4));
    player.Get<sandbox::SimulatedStore>().Deliver(client::ProductID_SeasonPassPremium, "paid");
    player.Until([] { return SavedPlayer().SeasonPass->DidPay; }, "it is paid for");
    // The server's clock stays right. Otherwise it follows the game's.
    double ahead = 0;
    // The step runs for as long as this handle lives. It refers to the variable above, which
    // therefore has to be declared first.
    const platform::FrameStep rightTime =
        platform::Application::Loop().EveryFrame(platform::FramePhase::Input, [&player, &ahead] {
          player.Get<sandbox::StandInServer>().SetTime(platform::Application::Loop().UtcNow().AddDays(-ahead));
        });
    for (const double turn : {days, -days}) {
      // This changes before the clock does, so that the first frame after the turn already
      // subtracts the right number of days.
      ahead += turn;
      player.Skip(24 * turn);
      player.Play(1);
      player.Wait(2);
      EXPECT_TRUE(SavedPlayer().SeasonPass->DidPay);
    }
  }
}

const std::string AbbotsHoard = "com.tarnzel.quillmere.abbots_hoard";  // only messages know what it contains

// The game is closed before the store answers.
void OrderTheHoard(const std::string& home) {
  GamePlayer player(Save().WithGems(0), {.Launch = {home}});
  auto& store = player.Get<sandbox::SimulatedStore>();
  // The store takes the order but doesn't answer, so the order is still open when the player goes
  // out of scope.
  store.Script = {sandbox::SimulatedStore::Outcome::Silence};
  const auto order = platform::Make<client::Order>(AbbotsHoard);
  using enum engine::MetaGameResourceType;
  order->Goods = client::Goods{.Resources = {{HardCurrency, 300}, {SoftCurrency, 1'000'000}}};
  // Nobody waits for the purchase, because its answer doesn't come in this game.
  player.Get<client::IAPManager>().Purchase(order, nullptr).Forget();
  // The store uses up its script when it is asked. Leaving earlier could close the game before the
  // order was placed.
  player.Until([&] { return store.Script.empty(); }, "the store has been asked");
}

TEST(Mishap, APaymentThatATabletHearsOfFirstIsLeftToThePhoneThatKnowsWhatItWasFor) {
  const TemporaryHome phone, tablet;
  const auto receipts = [](const TemporaryHome& home) { return home.Path + "/receipts.txt"; };
  OrderTheHoard(phone.Path);
  // Both devices have the same customer.
  fs::copy_file(receipts(phone), receipts(tablet));
  // The tablet now knows of a payment for which it has no order, as only the phone's preferences
  // hold that.
  std::ofstream(receipts(tablet), std::ios::app) << "paid " << AbbotsHoard << " \"number 17\"\n";
  {
    GamePlayer player(Save(), In(tablet.Path, "GenericCrashlyticsException: Tried to purchase"));
    player.Until("number 17");
    player.Restart();
    player.Wait(2);
    EXPECT_FALSE(player.Sees("number 17")) << "it is told once";
  }
  // The phone gets the receipts as the tablet left them. This shows whether the tablet has left
  // the payment open for the phone to settle.
  fs::copy_file(receipts(tablet), receipts(phone), fs::copy_options::overwrite_existing);
  GamePlayer player(Game(), {.Launch = {phone.Path}});
  player.Wait(2);
  EXPECT_EQ(Gems(), 300);
  EXPECT_THAT(platform::ReadFile(receipts(phone)), testing::HasSubstr("confirmed"));
}

TEST(Mishap, AnOrderWithAnUnreadableWordBringsTheRestAndIsKeptForSupport) {
  const TemporaryHome home;
  OrderTheHoard(home.Path);
  std::string orders;
  {
    // No game is running, so the file can be changed directly. The block ends before the next
    // launch opens the same file.
    platform::Preferences preferences(home.Path + "/preferences");
    orders = preferences.GetString("StoreOrders");
    // Only the name of one currency breaks, and the coins beside it stay readable. If the word is
    // missing, at() throws instead of writing elsewhere.
    orders.at(orders.find("HardCurrency")) = '?';
    preferences.SetString(platform::OfDevice("StoreOrders"), orders);
    preferences.Save();
  }
  GamePlayer player(Game(), In(home.Path, AnyRemark));
  player.Get<sandbox::SimulatedStore>().Deliver(AbbotsHoard, "paid");
  player.Wait(2);
  // At least this many, because only the gems were set to a known amount.
  EXPECT_GE(SavedPlayer().Resources.GetValueByType(engine::MetaGameResourceType::SoftCurrency), 1'000'000);
  // The text is compared with the damage in it, so nothing of the order may be dropped or tidied.
  EXPECT_EQ(platform::PerApplication<platform::Preferences>().GetString("StoreOrders.unreadable-1"), orders);
}

// Copies what is on the disk before each replaced file and at the end. An advert that was noted by
// itself, ahead of its gift, would show up by name in one of the copies.
TEST(Mishap, AnAdvertIsOnTheDiskOnlyTogetherWithWhatItWasWatchedFor) {
  const TemporaryHome home, moments;
  GamePlayer player(Save(), {.Launch = {home.Path}});
  auto& adverts = player.Get<client::AdsManager>();
  player.Until([&] { return adverts.CanShowDynamicAd("a message"); }, "an advert is ready");
  player.Get<sandbox::SimulatedAdverts>().Script = {sandbox::SimulatedAdverts::Outcome::Watch};
  const client::Goods gems{.Resources = {{engine::MetaGameResourceType::HardCurrency, 10}}};
  // The coroutine uses the captures of this lambda, so the lambda needs a name and has to outlive
  // the call to Finish.
  const auto watch = [&]() -> platform::Task<bool> {
    if (!co_await adverts.ShowDynamicRewardedVideoAd("a message")) co_return false;
    co_return co_await player.Get<client::Deliveries>().Give(
        platform::Make<client::Order>(client::Grant("gift"), gems));
  };
  {
    // The last copy is taken when this block ends, so the copies may be listed only after it.
    const Moments watching(home.Path, moments.Path);
    EXPECT_TRUE(Finish(player, watch()));
  }
  for (const std::string& killed : Moments::In(moments.Path))
    EXPECT_THAT(platform::ReadFile(killed + "/preferences"), testing::Not(testing::HasSubstr("a message")));
}

TEST(Mishap, ASaveThatHasLostAByteComesBackFromTheServer) {
  const TemporaryHome home;
  platform::Guid id;
  {
    GamePlayer player(Save().WithGems(123), {.Launch = {home.Path}});
    player.Pause();  // uploads the save
    player.Resume();
    player.Wait(5);
    id = SavedPlayer().Id;
  }
  const std::string file = home.Path + "/preferences";
  std::string text = platform::ReadFile(file);
  // The key stays whole, and one character disappears from further inside the text. Everything
  // behind it moves up by one.
  platform::ReplaceFile(file, text.erase(text.find("PlayerKey {") + 1000, 1));

  robot::Player again(Game(), In(home.Path, "Cannot read all of the preferences"));
  again.Tap("Play on");
  again.UntilOpen("NavigationBar");
  // The same identity together with the gems shows that this is the old player and not a new one.
  EXPECT_EQ(SavedPlayer().Id, id);
  EXPECT_EQ(Gems(), 123);
}

TEST(Mishap, ALostPlayerComesBackAlsoIfTheNextOneHasPlayedLongerOffline) {
  const TemporaryHome home;
  platform::Guid lost;
  {
    GamePlayer player(Save().WithGems(123), {.Launch = {home.Path}});
    player.Pause();  // uploads the save
    player.Resume();
    player.Wait(5);
    lost = SavedPlayer().Id;
  }
  const std::string file = home.Path + "/preferences";
  std::string text = platform::ReadFile(file);
  // "PlayerKey " has ten characters, so this overwrites the opening brace, and the value is broken
  // from its start.
  text[text.find("PlayerKey {") + 10] = '?';
  platform::ReplaceFile(file, text);
  {
    robot::Options offline = In(home.Path, AnyRemark);
    // The server can't return the lost player yet, so another one begins on this device.
    offline.Launch.IsOffline = true;
    robot::Player player(Game(), offline);
    player.Tap("Play on");
    player.UntilOpen("NavigationBar");
    auto& store = platform::TheScenes().Global().Get<client::EngineHost>().Store();
    // A choice by the higher save number alone would now favour the new player over the lost one.
    store.GetPlayerState()->IncrementSaveNumber(1000);
    store.SetPlayerState(store.GetPlayerState());
  }
  robot::Player again(Game(), In(home.Path, AnyRemark));
  again.UntilOpen("NavigationBar");
  robot::Autoplay(again).Spins(1);
  EXPECT_EQ(SavedPlayer().Id, lost);
}

TEST(Mishap, ANewBuildWithLongerLevelsKeepsTheExperienceOfAStageThatTheGameWasClosedOn) {
  const TemporaryHome home;
  GamePlayer player(Save().WithTheStagePaid().Then([](Save& save) { save.Player().Progress.XpData.Level = 6; }),
                    In(home.Path, AnyRemark));
  player.Play(0);
  const std::int64_t before = SavedPlayer().Progress.XpData.Xp;
  player.Tap("spin");
  // Long enough for the spin to be under way, but too short for its experience to arrive.
  player.Wait(0.3f);
  EXPECT_EQ(SavedPlayer().Progress.XpData.Xp, before) << "it comes later";
  const Killed killed(home.Path);
  // The game that wasn't killed finishes the stage and so provides the number that the copy must
  // reach.
  player.Play(0);
  const std::int64_t after = SavedPlayer().Progress.XpData.Xp;
  EXPECT_GT(after, before);
  player.Quit();

  GamePlayer again(Game(), In(killed.Home(), AnyRemark));
  EXPECT_EQ(SavedPlayer().Progress.XpData.Xp, after);
}

TEST(Mishap, AnAnswerThatIsLostCostsNoPrizeOfARace) {
  sandbox::StandInServer server;
  engine::OnlineBench evening(server, "phone");
  evening.LogIn();
  evening.Player().Progress.XpData.Level = 12;
  evening(evening.Api.CreatePlayerProfile({{"Yeti", "vibing"}, platform::Guid::New(), {}}));
  ASSERT_EQ(evening(evening.Api.SetActiveGameToTournament({}))->Result, engine::ResponseResultType::Ok);

  server.SetCondition(sandbox::ServerCondition::Unheard);
  // Midnight of the next day. The server's answers are lost from before the change of day until
  // after it.
  evening.JumpTo(evening.Clock.Now.Date().AddDays(1));
  evening.Pass(5s);
  server.SetCondition(sandbox::ServerCondition::Sound);
  engine::OnlineBench morning(server, {});
  morning.RestartFrom(evening);
  morning.LogIn();
  morning.Pass(30s);
  // A further login still has to report the prize, and exactly once, although earlier answers
  // about it may have been lost.
  const auto login = morning.LogIn();
  EXPECT_EQ(engine::ApiBench::NotificationsOf<engine::UnclaimedTournamentRewardsNotification>(*login).size(), 1u);
  evening.TakeProblems();
  morning.TakeProblems();
}

}  // namespace
}  // namespace endurance
