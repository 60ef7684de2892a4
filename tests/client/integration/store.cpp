/*
 * Runs an engine against saves in the application's preferences and checks what is left after a
 * restart, a damaged text, a lost player or a forced import. Restart throws the engine away and
 * builds another on the same preferences, so what the new store returns has come from them.
 * Several tests write faulty text under a player's key, restart, and then look at the login, the
 * store and the copy kept under the key with .damaged added.
 */
#include <regex>

#include "client/integration/store/player_prefs_game_access.h"
#include "client/integration/store/raw_game_data.h"
#include "client/utils/data/player_pref_field.h"
#include "engine/api/game_api.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/loading/content_folder.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/time_utils.h"
#include "engine/meta/online/cloud_save.h"
#include "engine/meta/online/sync_agent.h"
#include "engine/meta/online/tournaments/score.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "engine/module.h"
#include "platform/async/application.h"
#include "platform/device/preferences.h"
#include "tests/support/loaded_content.h"
#include "tests/support/recorded_debug.h"
#include "tests/support/recorded_log.h"

namespace client {
namespace {

using platform::Make;
using testing::HasSubstr;

// An engine that stores its data in the application's preferences. They remain when the engine restarts.
struct LocalStore : testing::Test {
  LocalStore() {
    // Has to come before Restart, which hands this content to the engine.
    Content.Content().LeaveOutTutorial();
    Restart();
  }

  void Restart() {
    // The api is built on the engine and must go before the engine is replaced. References from
    // Store() end with the old engine too, which is why tests ask for the store anew each time.
    Api.reset();
    Engine.emplace();
    engine::RegisterEngine(*Engine, platform::Application::Loop());
    Engine->Container().RegisterInstance<engine::IDebug>(Debug);
    Engine->Container().RegisterAs<PlayerPrefsGameAccess, engine::IGameDataAccess>();
    Store();
    // Every start gets the same seed, so the random sequence begins the same way after a restart.
    Engine->GetInstance<engine::IRandomProvider>().SetSeed(1);
    Engine->GetInstance<engine::GameMetadataController>().LoadData(Content.CreateEngineInitData());
    Api.emplace(*Engine);
  }
  platform::Ref<engine::LoginResponse> LogIn() { return Api->Login({"device", {}, {}}).Result(); }
  void StartRun() {
    LogIn();
    Api->SetActiveGameToHeroGame({}).Result();
  }
  PlayerPrefsGameAccess& Store() { return Engine->GetInstance<PlayerPrefsGameAccess>(); }

  // Comes first because Preferences belongs to it, and is destroyed last, after Api and Engine.
  platform::Application Running;
  platform::Preferences& Preferences = platform::PerApplication<platform::Preferences>();
  LoadedContent Content;
  engine::RecordedDebug Debug;
  std::optional<engine::DefaultGameContainer> Engine;
  std::optional<engine::GameApi> Api;
};

TEST_F(LocalStore, PlayerAndRunAreTheSameAfterARestart) {
  StartRun();
  ASSERT_EQ(Api->ProcessPreRelicPickState({}).Result()->Result, engine::ResponseResultType::Ok)
      << testing::PrintToString(Debug.Messages);
  const std::string player = platform::WriteJson(Store().GetPlayerState());
  const std::string run = platform::WriteJson(Store().GetCurrentlyActiveGame());
  EXPECT_EQ(Store().GetLastSavedState().SaveNumber, Store().GetPlayerState()->SaveNumber());

  Restart();
  EXPECT_EQ(platform::WriteJson(Store().GetPlayerState()), player);
  EXPECT_EQ(platform::WriteJson(Store().GetCurrentlyActiveGame()), run);
  EXPECT_EQ(Store().GetLastSavedState().PlayerRawData, player);
  EXPECT_FALSE(Store().WasSaveDamaged());
}

TEST_F(LocalStore, WhatTheServerIsOwedSurvivesInOrder) {
  const platform::DateTime end = platform::DateTime::UnixEpoch().AddDays(20'000);
  for (const int attempts : {1, 2, 3}) {
    const auto entry = Make<engine::ClientServerBacklogRequestModel>();
    entry->FailedAttempts = attempts;
    Store().EnqueueClientServerSyncBacklog(entry);
  }
  // Takes out the entry with 1 attempt. The restart must bring back 2 and 3 in this order, so the
  // removal has to be stored as well.
  Store().TryDequeueClientServerSyncBacklog();
  Store().SetLastSaveNumberSynced(7);
  Store().SetActiveTournamentEndDate(end);
  Store().SetTournamentScoreDataLocalCache({end, 900});

  Restart();
  EXPECT_EQ(Store().TryDequeueClientServerSyncBacklog()->FailedAttempts, 2);
  EXPECT_EQ(Store().TryDequeueClientServerSyncBacklog()->FailedAttempts, 3);
  EXPECT_TRUE(Store().IsClientServerSyncBacklogEmpty());
  EXPECT_EQ(Store().GetActiveTournamentEndDate(), end);
  EXPECT_EQ(Store().GetTournamentScoreDataLocalCache().MaxScore, 900);
  EXPECT_EQ(Store().GetLastSaveNumberSynced(), 7);
  // The exact text is expected, so renaming or reordering these fields shows up here.
  EXPECT_EQ(Preferences.GetString("RemoteIdentityLocalCache"),
            R"({"RemoteIdentity":null,"ExternalIdTypeUsed":null,"LastSaveNumberSynced":7})");
}

TEST_F(LocalStore, ADamagedSaveIsKeptAndTheGameStartsAllTheSame) {
  StartRun();
  Api->ProcessPreRelicPickState({}).Result();
  Api->Spin({1}).Result();
  const std::string player = Preferences.GetString("PlayerKey");
  const std::string games = Preferences.GetString("GamesKey");
  const auto gamesWithout = [&games](const std::string& name) {
    // Puts a fresh id wherever the name occurs, so the text still reads as JSON but names a world
    // or an input state that the game does not have.
    return std::regex_replace(games, std::regex(name), platform::Guid::New().ToString());
  };
  const std::string world = Store().GetCurrentlyActiveGame()->WorldId.ToString();

  const std::pair<std::string, std::string> cases[] = {{"PlayerKey", player.substr(0, player.size() / 2)},
                                                       {"GamesKey", "[{"},
                                                       {"GamesKey", gamesWithout(world)},
                                                       {"GamesKey", gamesWithout("EntityPickInputState")}};
  for (const auto& [key, text] : cases) {
    // Both texts are restored first, because the case before left one damaged and was followed by
    // a new login. Then one key is overwritten, so each case has a single fault.
    Preferences.SetString(platform::OfPlayer("PlayerKey"), player);
    Preferences.SetString(platform::OfPlayer("GamesKey"), games);
    Preferences.SetString(platform::OfPlayer(key), text);
    Restart();

    const auto login = LogIn();
    EXPECT_EQ(login->Result, engine::ResponseResultType::Ok) << testing::PrintToString(Debug.Messages);
    EXPECT_FALSE(login->Game);
    EXPECT_TRUE(Store().WasSaveDamaged());
    Store().ForgetPlayer();  // this also happens when the player's older save comes back from the cloud
    // The copy survives ForgetPlayer. GamesKey comes up three times and each time its own text is
    // expected, so new damage replaces an older copy.
    EXPECT_EQ(Preferences.GetString(key + ".damaged"), text);
  }
}

TEST_F(LocalStore, OfALostPlayerGivesTheNextOneNothingAndStillSendsTheirScore) {
  for (const bool isScoreUnsent : {true, false}) {
    StartRun();
    const std::string games = Preferences.GetString("GamesKey");
    const platform::DateTime day = platform::DateTime::UnixEpoch().AddDays(20'000);
    const auto score = Make<engine::ClientServerBacklogRequestModel>();
    const auto upload = Make<engine::ClientServerBacklogRequestModel>();
    // Carries the player's id and the day itself, so it does not depend on the player's record,
    // which is lost below.
    score->Request = Make<engine::SyncScoreWithServerRequest>(Store().GetPlayerState()->Id, day);
    upload->Request = Make<engine::SyncLocalSaveWithServerRequest>(7);
    Store().EnqueueClientServerSyncBacklog(upload);
    // Queued behind the upload. After the restart the score is the first entry, which shows that
    // the upload was dropped; without a score the queue is empty.
    if (isScoreUnsent) Store().EnqueueClientServerSyncBacklog(score);
    Store().SetTournamentScoreDataLocalCache({day, 900});
    BooleanPlayerPrefField(OfPlayer("SeenHint")).Set(true);
    Preferences.SetString(platform::OfPlayer("PlayerKey"), "{");

    Restart();
    EXPECT_TRUE(Store().WasSaveDamaged());
    EXPECT_TRUE(Store().GetAllGames().empty());
    EXPECT_FALSE(Preferences.HasKey("SeenHint"));
    const auto unsent = Store().TryDequeueClientServerSyncBacklog();
    EXPECT_EQ(unsent && unsent->Request.As<const engine::SyncScoreWithServerRequest>(), isScoreUnsent);
    EXPECT_TRUE(Store().IsClientServerSyncBacklogEmpty());
    // The cached 900 stays if its request was waiting, and is dropped otherwise.
    EXPECT_EQ(Store().GetTournamentScoreDataLocalCache().MaxScore, isScoreUnsent ? 900 : 0);
    EXPECT_EQ(Preferences.GetString("PlayerKey.damaged"), "{");
    // The games were not damaged, but they belong to the lost player, so they are set aside too.
    EXPECT_EQ(Preferences.GetString("GamesKey.damaged"), games);
  }
}

// A run's save contains the rules that the run began with, even if later versions of the game no longer have them.
TEST_F(LocalStore, ARunGoesOnWithoutRulesOfUnknownTypes) {
  StartRun();
  Api->ProcessPreRelicPickState({}).Result();
  const std::string games = Preferences.GetString("GamesKey");
  for (const char* const type : {"PostStagePaymentModifier", "AddRemoveTokensAction"}) {
    // If the rule were not in the save, the replacement below would change nothing and the test
    // would miss its subject.
    ASSERT_THAT(games, HasSubstr(type));
    Preferences.SetString(platform::OfPlayer("GamesKey"), std::regex_replace(games, std::regex(type), "Abandoned"));
    Restart();
    EXPECT_TRUE(LogIn()->Game);
    EXPECT_THAT(Debug.Messages.back(), HasSubstr("Abandoned"));
    EXPECT_EQ(Api->Spin({1}).Result()->Result, engine::ResponseResultType::Ok);
  }
}

TEST_F(LocalStore, AStartThatFailsKeepsTheSaveAsItFoundItButNotOverADamagedOne) {
  StartRun();
  const std::string player = Preferences.GetString("PlayerKey");
  Preferences.SetString(platform::OfPlayer("GamesKey.damaged"), "[{");
  Restart();
  LogIn();
  // The player's save has changed since the start, yet the copy must hold the text from before it.
  // The games keep their older damaged copy instead of getting a new one.
  Store().KeepSaveAsFound();
  EXPECT_NE(Preferences.GetString("PlayerKey"), player);
  EXPECT_EQ(Preferences.GetString("PlayerKey.damaged"), player);
  EXPECT_EQ(Preferences.GetString("GamesKey.damaged"), "[{");
}

TEST_F(LocalStore, ForgetsAllOfAPlayerButHowTheDeviceSignsIn) {
  StartRun();
  const platform::Guid account = platform::Guid::New();
  Store().SetRemoteIdentity(account);
  BooleanPlayerPrefField hint(OfPlayer("SeenHint"));
  hint.Set(true);
  Store().ForgetPlayer();
  EXPECT_FALSE(Store().GetPlayerState());
  EXPECT_TRUE(Store().GetAllGames().empty());
  // Read through the same field object, so it must not hold on to the old value.
  EXPECT_FALSE(hint.Value());
  EXPECT_EQ(Store().GetRemoteIdentity(), account);
}

TEST_F(LocalStore, OnlyATextThatReadsWholeIsForcedIn) {
  platform::RecordedLog logged;
  StartRun();
  const std::string before = GetRawData(SavedRecord::Games);
  // Broken JSON, a number instead of a list, and a record with an id that is no Guid are refused
  // and logged, and the stored games stay as they were.
  for (const char* const text : {"", "[{", "7", R"([{"RunId": "no id"}])"})
    EXPECT_FALSE(ForceSetRawData(SavedRecord::Games, text)) << text;
  EXPECT_EQ(GetRawData(SavedRecord::Games), before);
  EXPECT_THAT(logged.Errors, testing::Each(HasSubstr("Unable to parse raw data to Games")));

  Store().ClearAllGames();
  EXPECT_TRUE(ForceSetRawData(SavedRecord::Games, before));
  // The new store has to read the forced text, since the games were cleared before it was written.
  Restart();
  EXPECT_TRUE(Store().GetCurrentlyActiveGame());
}

}  // namespace
}  // namespace client
