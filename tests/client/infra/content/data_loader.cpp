/*
 * Plays the game against a server whose answers the tests replace, and checks whether the run's
 * shop then follows the trial content or the shipped one. A Trial carries a folder name, a bundle
 * of content and its digest, and wraps a game so that these reach it through the remote config and
 * the server's answers. The shop's number of symbols serves as the mark that tells the two
 * contents apart. The slow load is tested on a DataLoader alone, with a content system that hands
 * over its files when the test says so. The last test covers the rewriting of paths.
 */
#include "client/infra/content/data_loader.h"

#include "client/analytics/debug/debug_config.h"
#include "client/analytics/user_card.h"
#include "client/contracts/service_settings.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/infra/content/resource_provider.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/loading/content_folder.h"
#include "engine/config/run/in_game_shop_config.h"
#include "engine/meta/online/rest_client.h"
#include "engine/meta/online/settings.h"
#include "engine/module.h"
#include "platform/core/digest.h"
#include "platform/core/files.h"
#include "sandbox/server/stand_in_server.h"
#include "sandbox/services/simulated_analytics.h"
#include "sandbox/services/simulated_diagnostics.h"
#include "tests/client/support/game_player.h"
#include "tests/client/support/save.h"
#include "tests/support/recorded_debug.h"
#include "tests/support/scripted_web.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// This has to be the number in content/game_config.json. TrialContent looks for the digit 3 as
// text and not through this constant, so a new shipped number must be entered in both places.
constexpr std::int32_t Shipped = 3;
constexpr std::int32_t OnTrial = 2;

// How many symbols the run's shop offers. This number differs between the shipped content and the trial's.
std::int32_t SymbolsToSell(const VarnholdResourceProvider& content) {
  return content.CreateEngineInitData().GameConfig->InGameShopConfig->AmountOfSymbolsToSell;
}
std::int32_t SymbolsToSell(const GamePlayer& player) { return SymbolsToSell(player.Get<VarnholdResourceProvider>()); }

// Takes the shipped files and changes one number in the text of game_config.json, so that
// "_amountOfSymbolsToSell": 3 becomes "_amountOfSymbolsToSell": 2. The extra 1 in the replaced
// length is the old digit. If the text isn't found, replace throws std::out_of_range, so a changed
// spelling or spacing in the file stops the tests instead of yielding shipped content under the
// trial's name.
engine::ContentFiles TrialContent(std::int32_t symbolsToSell = OnTrial) {
  engine::ContentFiles files = engine::ReadContentFiles(platform::SourcePath("content"));
  const std::string member = R"("_amountOfSymbolsToSell": )";
  std::string& config = files.At("game_config.json");
  config.replace(config.find(member + "3"), member.size() + 1, member + std::to_string(symbolsToSell));
  return files;
}

// Digest is computed from Bundle while the members are initialized, so Bundle must be declared
// first. A Bundle given in braces gets a digest that fits it, whereas a Bundle changed later keeps
// the old digest. The tests use both ways.
struct Trial {
  std::string Name = "content";  // the server has this folder, and the test replaces its answers
  std::string Bundle = engine::ToWireJson(TrialContent());
  std::string Digest = platform::Sha256Hex(Bundle);

  // The returned game holds its own copy of the trial, so it may outlive a temporary such as
  // Trial(). The wrapped Start runs first, because the services that are changed after it are
  // looked up in the global scope.
  platform::Game Game(platform::Game game = app::SandboxedGame(app::Tutorial::LeftOut)) const {
    game.Start = [trial = *this, start = game.Start](const platform::Launch& launch) {
      start(launch);
      platform::Scope& services = platform::TheScenes().Global();
      services.Get<sandbox::SimulatedRemoteConfig>().OnServer = {{"DataHolderUrlOverride", trial.Name}};
      // An answer that begins with the DataHolder member gets the trial's digest, and one that
      // contains game_config.json is swapped for the trial's bundle. Other answers pass unchanged,
      // among them the 404 for an unknown folder.
      services.Get<sandbox::StandInServer>().TamperWithAnswers([trial](std::string answer) {
        if (answer.starts_with(R"({"DataHolder":)")) return R"({"DataHolder":")" + trial.Digest + R"("})";
        return answer.find(R"("game_config.json":)") == answer.npos ? answer : trial.Bundle;
      });
    };
    return game;
  }
};

// The five games share one home, and their order matters. The first stores the trial, the second
// plays it offline, and the third keeps it although its folder can't be fetched. The fourth is
// online and is no longer given a trial, which ends it. The fifth shows that the end is remembered
// offline too.
TEST(TrialContent, IsPlayedWithOrWithoutAServerUntilTheAbTestIsOver) {
  const TemporaryHome home;
  EXPECT_EQ(SymbolsToSell(GamePlayer(Trial().Game(), {.Launch = {home.Path}})), OnTrial);
  EXPECT_EQ(SymbolsToSell(GamePlayer({.Launch = {home.Path, /*IsOffline=*/true}})), OnTrial);
  Trial lost;
  lost.Name = "../content";
  EXPECT_EQ(SymbolsToSell(GamePlayer(lost.Game(), {.Launch = {home.Path}, .ExpectedErrors = {""}})), OnTrial);
  EXPECT_EQ(SymbolsToSell(GamePlayer({.Launch = {home.Path}})), Shipped);
  EXPECT_EQ(SymbolsToSell(GamePlayer({.Launch = {home.Path, /*IsOffline=*/true}})), Shipped);
}

TEST(TrialContent, ATesterGetsWhatTheConsoleNames) {
  Save save;
  GamePlayer player(Trial{.Name = ""}.Game(StartingFrom(save)));
  // Leaves the focus in the override's field, so the keys that the caller sends next edit the
  // name. The digest is set to that of "abc" beforehand, to let the password typed here match.
  const auto editTheName = [&player] {
    player.Get<ServiceSettings>().ConsoleAccessDigest = platform::Sha256Hex("abc");
    player.Tap("Dev Console");
    player.Tap("password");
    player.Type("abc");
    player.Wait(0.1f);
    player.Tap("abTestOverrideInput");
  };
  // The taps are needed once: after the restart below, editTheName finds the console without them.
  for (int taps = 0; taps < 7; ++taps) player.Tap("debugCorner");
  editTheName();
  player.Type("content");
  player.ExpectError("URL Override for ABTest: content");
  player.Restart();
  EXPECT_EQ(SymbolsToSell(player), OnTrial);

  editTheName();
  // One Backspace for each of the seven letters of "content", which the field still holds after
  // the restart.
  for (int letters = 0; letters < 7; ++letters) player.Press(platform::Key::Backspace);
  player.Restart();
  EXPECT_EQ(SymbolsToSell(player), Shipped);
}

TEST(TrialContent, GivesWayToWhatShipsUnlessItIsWholeAndSound) {
  Trial cut, unknown;
  // The digest was already taken from the whole bundle, so the lost character makes the two
  // disagree.
  cut.Bundle.pop_back();
  unknown.Name = "../content";
  engine::ContentFiles illegible = TrialContent();
  illegible.Set("symbols/lily.json", "{");
  // The last two bundles are given in braces and have fitting digests. They get past the check for
  // wholeness and fail later, one at the broken JSON of lily.json and the other at the upper limit
  // for the symbols.
  const std::pair<Trial, std::string> cases[] = {
      {cut, "isn't whole"},
      {unknown, "404"},
      {{.Bundle = engine::ToWireJson(illegible)}, "lily.json"},
      {{.Bundle = engine::ToWireJson(TrialContent(2'000'000'000))}, "AmountOfSymbolsToSell must be at most"}};
  for (const auto& [trial, reason] : cases) {
    // A log for each case, so that an error from an earlier case can't satisfy the check of a
    // later one.
    const platform::RecordedLog log;
    EXPECT_EQ(SymbolsToSell(GamePlayer(trial.Game(), {.ExpectedErrors = {""}})), Shipped);
    EXPECT_THAT(log.Errors, Contains(AllOf(HasSubstr("Unable to load DataHolder"), HasSubstr(reason))));
  }
}

struct SlowContentSystem : platform::IContentSystem {
  void SetWebRequestOverride(std::function<std::string(std::string)>) override {}
  void SetExceptionHandler(std::function<void(const std::string&, const std::exception&)>) override {}
  platform::Task<std::vector<std::string>> CheckForCatalogUpdates() override { throw platform::Exception("offline"); }
  platform::Task<> UpdateCatalogs(std::vector<std::string>) override { throw platform::Exception("offline"); }
  // Keeps the callback and returns a task that stays open, since the test never completes
  // Delivered. The test can thus hand over the files after the loader has given up.
  platform::Task<> LoadAssets(std::string, std::function<void(const Files&)> onLoaded) override {
    Deliver = std::move(onLoaded);
    return Delivered.Task();
  }
  void Clear() override {}

  std::function<void(const Files&)> Deliver;
  platform::TaskSource<> Delivered;
};

TEST_F(ToolkitScene, ContentThatTakesTwentySecondsComesTooLate) {
  engine::RegisterTypes();
  SlowContentSystem contentSystem;
  engine::ScriptedWeb web;
  engine::RecordedDebug debug;
  const engine::ConnectivitySettings nobodyToAsk{"", "", ""};
  HasInternetCached hasInternet(web, nobodyToAsk, debug);
  sandbox::Journal journal("");
  sandbox::SimulatedAttribution attribution(journal);
  sandbox::SimulatedCrashReporting crashReporting(journal);
  UserCardAnalyticContext userCard({attribution});
  const ServiceSettings settings;
  VarnholdResourceProvider content;
  const auto loader = platform::Make<DataLoader>(
      DataLoader::Needs{contentSystem, hasInternet, settings, content, userCard, crashReporting});

  const platform::Task<> load = loader->Load();
  // 19 seconds leave the load waiting, and 3 more bring it to 22, past the limit of twenty with
  // some room on either side.
  platform::RunFrames(19, std::chrono::seconds(1));
  EXPECT_FALSE(load.IsCompleted());
  platform::RunFrames(3, std::chrono::seconds(1));
  EXPECT_TRUE(load.IsCompleted());
  EXPECT_EQ(SymbolsToSell(content), Shipped);
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Unable to load DataHolder")));
  // The shipped content has taken the place by now. The late delivery is refused with an error and
  // doesn't replace 3 with 2 in a running game.
  contentSystem.Deliver(TrialContent());
  EXPECT_EQ(SymbolsToSell(content), Shipped);
  EXPECT_THAT(TakeErrors(), ElementsAre("Tried to set data twice: DataHolder"));
}

// Split at the slashes, "/a/b/c/d/e" ends in c, d and e, so c gives way to X. "/x" has only an
// empty part and x, too few to replace one, and "/X/" is put before the whole path.
TEST(DataLoader, AnOverrideTakesThePlaceOfThePathsThirdPartFromTheEnd) {
  EXPECT_EQ(DataLoader::ModifyPathWithOverride("/a/b/c/d/e", "X"), "/a/b/X/d/e");
  EXPECT_EQ(DataLoader::ModifyPathWithOverride("/x", "X"), "/X//x");
}

}  // namespace
}  // namespace client
