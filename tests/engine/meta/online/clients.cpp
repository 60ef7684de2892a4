// Tests the requests that the engine sends, and how it handles pages from other people's servers.
#include "engine/config/run/loot_goblin_config.h"
#include "engine/contracts/loot_goblin.h"
#include "engine/meta/online/connectivity.h"
#include "engine/meta/online/identity_client.h"
#include "engine/meta/online/name_generator.h"
#include "engine/meta/online/profile_client.h"
#include "engine/meta/online/settings.h"
#include "engine/meta/online/tournaments/tournament_client.h"
#include "platform/core/json.h"
#include "tests/support/api_bench.h"
#include "tests/support/scripted_web.h"

namespace engine {

namespace {

using namespace std::chrono_literals;
using namespace platform::literals;

struct HasScriptedWeb {
  ScriptedWeb Web;  // outlives the engine
};

// Bases are built in the order listed and destroyed in reverse, so HasScriptedWeb has to stand
// before ApiBench for Web to outlive the services that refer to it.
class OnScriptedWeb : public testing::Test, public HasScriptedWeb, public ApiBench {
 protected:
  OnScriptedWeb() { Services.Container().RegisterInstance<platform::IWebClient>(Web); }
};

using RestClients = OnScriptedWeb;

// The calls are only recorded and never answered, so the tasks are dropped and the test compares
// address, user header and body.
TEST_F(RestClients, WriteWhatTheServersExpect) {
  constexpr platform::Guid id = "0d9f3a52-7c1e-4b58-9a64-5e2f8c01b7d3"_guid;
  // The half second must not reach the address, which ends in whole seconds.
  const auto start = platform::DateTime::Utc(2024, 3, 5, 7, 8, 9).AddSeconds(0.5);
  Get<ApiClientSettings>().BaseUrl = "http://host";
  Get<IdentityApiClient>().Login({"a b", {}, {}}, {}).Forget();
  Get<IdentityApiClient>().Register({"a", "b", {}, {31, 139}}, {}).Forget();
  Get<PlayerProfileApiClient>().UpdatePLayerProfile({"Yeti vibing", {}}, id, {}).Forget();
  Get<TournamentApiClient>().GetPreliminaryDataAsync(start).Forget();
  Get<TournamentApiClient>().UpdateScoreAsync({HeroType::Knight, 7, start.Date()}, id, {}).Forget();

  std::vector<std::string> sent;
  for (const auto& call : Web.Calls) {
    // The word "user" marks requests with a header whose value is the player's id. Of the five,
    // only the profile update and the score carry one.
    const bool namesUser = std::ranges::count(call.Request.Headers, id.ToString(), &platform::HttpHeader::Value) > 0;
    sent.push_back(call.Request.Url + (namesUser ? " user " : " ") + call.Request.Body);
  }
  // The login's JSON is escaped twice: a brace becomes %7B and then %257B, a space %20 and then
  // %2520. Optional values are written as null, the save file as an array of numbers and the hero
  // as a number. The score takes the date alone, hence midnight.
  EXPECT_THAT(
      sent,
      testing::ElementsAre(
          "http://host/api/identity/loginV2?request=%257B%2522SystemId%2522%253A%2522a%2520b%2522%252C"
          "%2522PlatformId%2522%253Anull%252C%2522FacebookId%2522%253Anull%257D ",
          R"(http://host/api/identity/registerV2 {"SystemId":"a","PlatformId":"b","FacebookId":null,"SaveFile":[31,139]})",
          "http://host/player-profiles/" + id.ToString() + R"( user {"Name":"Yeti vibing","PictureUri":null})",
          "http://host/tournaments/preliminary/2024-03-05T07:08:09Z ",
          R"(http://host/tournaments/score user {"HeroType":1,"Score":7,"TournamentStartTime":"2024-03-05T00:00:00Z"})"));
}

// Requests to the engine go one at a time, so a silent server would hold up the whole game.
TEST_F(RestClients, GiveUpSoonWhereThePlayerWaits) {
  Get<ApiClientSettings>().BaseUrl = "http://host";
  Get<PlayerProfileApiClient>().GetPlayerProfile({}).Forget();
  Get<PlayerProfileApiClient>().CreatePlayerProfile({}, {}).Forget();
  Get<PlayerProfileApiClient>().UpdatePLayerProfile({}, {}, {}).Forget();
  Get<TournamentApiClient>().GetPreliminaryDataAsync({}).Forget();
  Get<TournamentApiClient>().GetDataAsync({}, {}).Forget();
  Get<TournamentApiClient>().JoinAsync({}, {}, {}).Forget();
  for (const auto& call : Web.Calls) EXPECT_LE(call.Request.Timeout, 3s) << call.Request.Url;
}

TEST_F(RestClients, TakeAnAnswerWholeOrNotAtAll) {
  Get<ApiClientSettings>().BaseUrl = "http://host";
  // Names match regardless of case, and unknown or absent members do no harm. One member of the
  // wrong type discards the whole profile, even though its name could be read.
  const std::pair<std::string, bool> cases[] = {{R"({"name":"Yeti vibing","News":1})", true},
                                                {R"({"Name":"Yeti vibing","PictureUri":7})", false},
                                                {"null", false},
                                                {"", false}};
  for (const auto& [json, isRead] : cases) {
    const auto call = Get<PlayerProfileApiClient>().GetPlayerProfile({});
    Web.Calls.back().Answer(200, json);
    EXPECT_EQ(call.Result().Data.has_value(), isRead) << json;
  }
}

// An empty object is valid JSON but lacks what either request needs. Login still succeeds, only
// without a remote identity, whereas the tournaments can't be shown and fail. Each case logs one
// problem.
TEST_F(RestClients, AnEmptyObjectIsNeitherAnAccountNorATournament) {
  Get<ApiClientSettings>().BaseUrl = "http://host";
  const auto login = Api.Login({"phone", {}, {}});
  Web.Calls.back().Answer(200, "{}");
  EXPECT_EQ((*this)(login)->Result, ResponseResultType::Ok);
  EXPECT_FALSE(Get<IGameDataAccess>().GetRemoteIdentity());

  const auto lobby = Api.GetTournaments({});
  Web.Calls.back().Answer(200, "{}");
  EXPECT_EQ((*this)(lobby)->Result, ResponseResultType::Fail);
  EXPECT_THAT(TakeProblems(), testing::SizeIs(2));
}

TEST_F(RestClients, ARefusedRegistrationIsLoggedWithoutItsIds) {
  Get<ApiClientSettings>().BaseUrl = "http://host";
  const auto login = Api.Login({"phone", {}, "friend"});
  // The refused login leads to a registration, which leaves out the Facebook id. The log still
  // names both kinds of id, with their values masked.
  Web.Calls.at(0).Answer(401);
  EXPECT_THAT(Web.Calls.at(1).Request.Body, testing::HasSubstr(R"("FacebookId":null)"));
  Web.Calls.at(1).Answer(500);
  EXPECT_EQ((*this)(login)->Result, ResponseResultType::Ok);
  EXPECT_THAT(TakeProblems(), testing::ElementsAre("Error: failed to register user with the following identifiers: "
                                                   "type: Facebook value: ***, type: Anonymous value: ***"));
}

TEST_F(RestClients, SigningInIsTriedAgainAfterLongerAndLongerPauses) {
  Get<ApiClientSettings>().BaseUrl = "http://host";
  const auto login = Api.Login({"phone", {}, {}});
  std::vector<int> triedAt;
  // The frame runs in the loop's increment, so it also passes after a continue, and second 0 is
  // looked at before any time has gone by.
  for (int second = 0; second < 200; ++second, Loop.RunFrame(1s)) {
    if (Web.RequestsInFlight() == 0) continue;
    triedAt.push_back(second);
    Web.Calls.back().Answer(0);
  }
  // The pauses are 8, 16, 32, 64 and 64 seconds: they double up to a limit. The next attempt would
  // come at 248, after the loop has ended.
  EXPECT_THAT(triedAt, testing::ElementsAre(0, 8, 24, 56, 120, 184));
}

TEST_F(RestClients, ARequestThatWaitsWhenTheGameEndsFails) {
  Get<ApiClientSettings>().BaseUrl = "http://host";
  Api.Login({"phone", {}, {}}).Forget();
  Web.Calls.back().Answer(0);
  // This GameApi is a temporary and is gone at the end of the statement, while its request still
  // waits. The task must then already hold a failure, since no frame runs before its result is
  // read.
  const auto lobby = GameApi(Services).GetTournaments({});
  EXPECT_EQ(lobby.Result()->Result, ResponseResultType::Fail);
  TakeProblems();
}

class Connectivity : public OnScriptedWeb {
 protected:
  Connectivity() {
    // Checker is initialised before this body runs, so the settings are changed under a checker
    // that already exists.
    Get<ConnectivitySettings>() = {"", "http://page", "https://page"};
    Checker.AddConnectionCheckFinished([this](bool isConnected) { Heard.push_back(isConnected); });
  }

  ConnectionChecker& Checker = Get<ConnectionChecker>();
  std::vector<bool> Heard;
};

TEST_F(Connectivity, CallersShareOneCheckAndOneSuccessIsEnough) {
  const auto first = Checker.DoesHaveInternetConnection();
  const auto second = Checker.DoesHaveInternetConnection();
  // Two requests for two callers: one for each page and not for each caller. The 500 leaves the
  // check open, because the other page may still answer.
  ASSERT_EQ(Web.Calls.size(), 2u);
  Web.Calls[0].Answer(500);
  EXPECT_FALSE(first.IsCompleted());
  Web.Calls[1].Answer(204);
  EXPECT_TRUE(first.Result() && second.Result());
  EXPECT_THAT(Heard, testing::ElementsAre(true));
}

TEST_F(Connectivity, SilenceAndCancellationMeanNo) {
  const auto silent = Checker.DoesHaveInternetConnection();
  Loop.RunFrame(2500ms);
  EXPECT_FALSE(silent.Result());
  EXPECT_LE(Web.Calls[0].Request.Timeout, 7500ms) << "a check with the caller's token has no other limit";

  const platform::CancellationSource source;
  source.Cancel();
  // With a token that is cancelled beforehand no request goes out, as the count of two shows, but
  // listeners still hear a "no".
  EXPECT_FALSE(Checker.DoesHaveInternetConnection(source.Token()).Result());
  EXPECT_EQ(Web.Calls.size(), 2u);
  EXPECT_THAT(Heard, testing::ElementsAre(false, false));
}

class GoblinOverride : public OnScriptedWeb {
 protected:
  GoblinOverride() { LogIn(); }

  void Override(std::string uri) { (*this)(Api.OverrideLootGoblinConfig({std::move(uri)})); }
  float Chance() { return Get<ILootGoblinConfigProvider>().GetConfig(Player()).ChanceToAppear; }
  // Changes one value in a copy of the content's own settings, so the rest of the document stays
  // usable.
  std::string Document(float chance) {
    LootGoblinConfig config = *Content.GameConfig->LootGoblinConfig;
    config.ChanceToAppear = chance;
    return platform::WriteJson(config);
  }

  const float Usual = Content.GameConfig->LootGoblinConfig->ChanceToAppear;
};

TEST_F(GoblinOverride, OnlyTheLatestAddressIsFetchedAndOnlyOnce) {
  Override("http://first");
  Override("http://second");
  // The second address cancels the request for the first, so only Calls[1] is left to answer.
  EXPECT_EQ(Web.RequestsInFlight(), 1u);
  EXPECT_EQ(Chance(), Usual);
  // 0.125 has an exact binary form, so it survives the trip through JSON and can be compared for
  // equality.
  Web.Calls[1].Answer(200, Document(0.125f));
  EXPECT_EQ(Chance(), 0.125f);

  Override("");
  EXPECT_EQ(Chance(), Usual);
  Override("http://second");
  LogIn();
  EXPECT_EQ(Chance(), 0.125f);
  // Returning to an address that has been fetched, and logging in again, both reuse the document
  // without a third request.
  EXPECT_EQ(Web.Calls.size(), 2u);
}

TEST_F(GoblinOverride, AfterTenFailuresContentsSettingsStay) {
  // Sets the address directly, so the login itself has to start the fetch.
  Player().PersonalConfigOverrides.LootGoblinRemoteConfigUri = "http://broken";
  LogIn();
  // The last text is valid JSON, but a run can't use it. The other attempts get no response in time.
  for (const char* const text : {"<html>", R"({"ChanceToAppear":"often"})", R"({"ChanceToAppear":1})"}) {
    // A status of 200 is not enough: each text counts as a failed attempt. The minute that follows
    // is long enough for the next request to go out.
    Web.Calls.back().Answer(200, text);
    Loop.RunFrame(1min);
  }
  for (int i = 0; i < 30; ++i) Loop.RunFrame(1min);
  Override("http://broken");

  // Three unusable texts and seven attempts without a response make ten. Neither the remaining
  // minutes nor naming the same address again adds another.
  EXPECT_EQ(Web.Calls.size(), 10u);
  EXPECT_THAT(TakeProblems(), testing::SizeIs(10));
  EXPECT_EQ(Chance(), Usual);
}

TEST(NameGenerator, DrawsEveryWordButThePreviousOne) {
  std::set<std::string> titles;
  for (int i = 0; i < 1000; ++i) titles.insert(NameGenerator::GetRandomTitle("vibing"));
  // The set merges equal words, so this count also fails if the list contains a word twice.
  // "vibing" has to be in the list, or nothing would be left out.
  EXPECT_EQ(titles.size(), NameGenerator::Titles().size() - 1);
  EXPECT_FALSE(titles.contains("vibing"));
  EXPECT_EQ(NameGenerator::GetMaxLengthTitle(), "on the dance floor");
}

}  // namespace

}  // namespace engine
