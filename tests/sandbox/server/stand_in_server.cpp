// Tests the server by HTTP requests, as any client sends them. The texts are the wire format, written by hand.
#include "sandbox/server/stand_in_server.h"

#include <fmt/format.h>

#include <filesystem>

#include "platform/async/main_loop.h"
#include "platform/core/digest.h"
#include "platform/core/files.h"
#include "platform/core/guid.h"
#include "platform/web/curl_web_client.h"
#include "platform/web/uri.h"

namespace sandbox {

namespace {

using enum platform::HttpMethod;
using platform::DateTime;
using testing::HasSubstr;

const std::string Ann = "aaaaaaaa-0000-4000-8000-000000000001";
const std::string Bob = "bbbbbbbb-0000-4000-8000-000000000002";

class StandIn : public testing::Test {
 protected:
  StandIn() { Restart(); }
  ~StandIn() override { std::filesystem::remove(File); }

  void Restart() {
    // emplace destroys the running server before it builds the next one on the same file, so what
    // the new one knows of earlier requests has come from that file. If the constructor throws,
    // Server stays empty.
    Server.emplace(File);
    // Each start sets the clock back to this moment, so a test that needs another time calls
    // SetTime after Restart.
    Server->SetTime(DateTime::Utc(2024, 3, 5, 7, 8, 9));
  }

  platform::WebResponse Ask(platform::HttpMethod method, const std::string& path, std::string body = {},
                            const std::string& user = {}) {
    // An empty user goes out as an empty user-id, and the server takes that for no user:
    // /tournaments/today then gets 401.
    return Loop.RunUntil(Web.Send({method, Server->Url() + path, {{"user-id", user}}, std::move(body)}));
  }
  platform::WebResponse LogIn(std::string_view ids) {
    // The JSON is escaped twice, so a percent sign travels as %2525, and one decoding still leaves
    // %25. The id "phone + 100%" below is found only if the server undoes both rounds.
    return Ask(Get, "/api/identity/loginV2?request=" + platform::EscapeUriData(platform::EscapeUriData(ids)));
  }
  std::string Register(std::string_view ids) {
    // The ids are bare members, without the braces that LogIn expects, because the save file joins
    // them in one object. Its bytes 31, 139, 0 come back from a log-in as base64: H4sA.
    const std::string answer =
        Ask(Put, "/api/identity/registerV2", fmt::format(R"({{{},"SaveFile":[31,139,0]}})", ids)).Body;
    // The id begins after the 15 characters of this prefix. An answer shorter than the prefix
    // makes substr throw, which fails the test.
    return answer.substr(std::string_view(R"({"InternalId":")").size(), platform::Guid::TextLength);
  }
  static std::string Profile(const std::string& id, std::string_view name = "Pogo Stick on the shelf") {
    return fmt::format(R"({{"PlayerId":"{}","Name":"{}"}})", id, name);
  }
  // The start time is 5 March whatever the server's clock says, so on a later day the same text is
  // a score for a tournament that is over.
  static std::string Score(std::int64_t score, int hero = 0) {
    return fmt::format(R"({{"HeroType":{},"Score":{},"TournamentStartTime":"2024-03-05T00:00:00Z"}})", hero, score);
  }

  // A new name for each test keeps the stored states of the tests apart.
  const std::string File = testing::TempDir() + platform::Guid::New().ToString();
  std::optional<StandInServer> Server;
  platform::MainLoop Loop;
  platform::CurlWebClient Web{Loop};
};

TEST_F(StandIn, FindsAnAccountByTheStrongestIdAndLinksTheFreeOnes) {
  const std::string first = Register(R"("SystemId":"phone + 100%","PlatformId":"ann")");
  const std::string second = Register(R"("SystemId":"tablet","PlatformId":null)");
  Restart();

  // The PlatformId decides: tablet belongs to the second account, but ann leads to the first. The
  // unknown friend is linked to the first on the way, while tablet stays with the second, as the
  // next log-ins show.
  EXPECT_EQ(LogIn(R"({"SystemId":"tablet","PlatformId":"ann","FacebookId":"friend"})").Body,
            fmt::format(R"({{"Id":"{}","SaveFile":"H4sA","Version":0}})", first));
  EXPECT_THAT(LogIn(R"({"SystemId":"laptop","FacebookId":"friend"})").Body, HasSubstr(first));
  EXPECT_THAT(LogIn(R"({"SystemId":"phone + 100%"})").Body, HasSubstr(first));
  EXPECT_THAT(LogIn(R"({"SystemId":"tablet"})").Body, HasSubstr(second));
  // An id counts only within its kind: ann is known as a PlatformId, not as a SystemId.
  EXPECT_EQ(LogIn(R"({"SystemId":"ann"})").StatusCode, 401);
}

// The rows share one server and run in order, so a row may depend on those above it. Version 3 of
// the save file makes version 2 a conflict, and Ann gets 403 for joining until her profile is
// stored. Put a new row where the state left by the earlier ones suits it.
TEST_F(StandIn, AnswersEachRequestWithItsStatus) {
  const std::string account = Register(R"("SystemId":"phone")");
  // The bytes are passed as text so that a row can send what no byte holds, such as 256. The row
  // with 123,125 has numbers that fit and a newer version, yet it gets 400 too: the content of the
  // save file also counts.
  const auto save = [](const std::string& id, std::string_view bytes, int version) {
    return fmt::format(R"({{"PlayerId":"{}","SaveFile":[{}],"Version":{}}})", id, bytes, version);
  };
  const struct {
    int Status;
    platform::HttpMethod Method;
    std::string Path;
    std::string Body = {};
    std::string User = {};
  } cases[] = {
      {409, Put, "/api/identity/registerV2", R"({"SystemId":"phone","SaveFile":[31,139]})"},
      {400, Put, "/api/identity/registerV2", R"({"SaveFile":[31,139]})"},
      {204, Put, "/api/save-file", save(account, "31,139", 3)},
      {409, Put, "/api/save-file", save(account, "31,139", 2)},
      {404, Put, "/api/save-file", save(Ann, "31,139", 4)},
      {400, Put, "/api/save-file", save(account, "31,139,256", 4)},
      {400, Put, "/api/save-file", save(account, "123,125", 4)},
      {400, Put, "/api/save-file", "{"},
      {413, Put, "/api/save-file", std::string(9 << 20, ' ')},
      {403, Put, "/tournaments/participants", R"({"HeroType":0})", Ann},
      {400, Put, "/player-profiles", Profile(Ann, "Rude Word")},
      {204, Put, "/player-profiles", Profile(Ann)},
      {409, Put, "/player-profiles", Profile(Ann)},
      {404, Get, "/player-profiles/" + Bob},
      {401, Put, "/player-profiles/" + Ann, "{}"},
      {403, Put, "/player-profiles/" + Ann, "{}", Bob},
      {404, Put, "/player-profiles/" + Bob, "{}", Bob},
      {401, Get, "/tournaments/today"},
      {404, Get, "/tournaments/today", "", Ann},
      {404, Put, "/tournaments/score", Score(1), Ann},
      {400, Put, "/tournaments/participants", R"({"HeroType":9})", Ann},
      {200, Put, "/tournaments/participants", R"({"HeroType":0})", Ann},
      {200, Get, "/tournaments/2024-03-05T00:00:00Z", "", Ann},
      {400, Get, "/tournaments/soon", "", Ann},
      {400, Put, "/tournaments/score", Score(-1), Ann},
      {404, Post, "/tournaments/participants/claim", "", Ann},
      {204, Head, "/generate_204"},
  };
  for (const auto& [status, method, path, body, user] : cases) {
    // The cut keeps the 9 MiB body of the 413 row out of the failure message.
    EXPECT_EQ(Ask(method, path, body, user).StatusCode, status) << path << ' ' << body.substr(0, 100);
  }
  EXPECT_EQ(Ask(Head, "/generate_204").Header("date"), "Tue, 05 Mar 2024 07:08:09 GMT");
}

TEST_F(StandIn, KeepsTheBestScoreAndRepeatsTheResultAlsoWhenTheNextTournamentIsJoined) {
  Ask(Put, "/player-profiles", Profile(Ann));
  Ask(Put, "/tournaments/participants", R"({"HeroType":0})", Ann);
  Ask(Put, "/tournaments/score", Score(9'000'000'000, 1), Ann);
  // The lower score changes neither the score nor the hero: the entry below still has 9000000000,
  // which needs more than 32 bits, and hero 1. Joining again on the next line must not reset it
  // either.
  Ask(Put, "/tournaments/score", Score(5, 2), Ann);
  Ask(Put, "/tournaments/participants", R"({"HeroType":0})", Ann);
  Restart();
  Server->SetTime(DateTime::Utc(2024, 3, 6));

  // The clock now stands at the first moment of 6 March, so the tournament is over and the answer
  // is 410, not the 404 of a player who has not joined.
  EXPECT_EQ(Ask(Put, "/tournaments/score", Score(1), Ann).StatusCode, 410);
  const std::string result = Ask(Post, "/tournaments/participants/claim", "", Ann).Body;
  // Only the beginning is compared, because further entries follow the last comma.
  EXPECT_THAT(result, testing::StartsWith(
                          R"({"Summaries":{"2024-03-05T00:00:00Z":{"StartDate":"2024-03-05T00:00:00Z",)"
                          R"("Score":9000000000,"Rank":0,"LeaderboardSectionDto":{"Entries":[{"Score":9000000000,)"
                          R"("PictureUri":"00000000-0000-0000-0000-000000000000","HeroType":1,)"
                          R"("Name":"Pogo Stick on the shelf"},)"));
  Ask(Put, "/tournaments/participants", R"({"HeroType":0})", Ann);
  EXPECT_EQ(Ask(Post, "/tournaments/participants/claim", "", Ann).Body, result);
}

TEST_F(StandIn, RivalsSailOnWhileTheTournamentLasts) {
  Ask(Put, "/player-profiles", Profile(Ann));
  Ask(Put, "/tournaments/participants", R"({"HeroType":0})", Ann);
  const auto standings = [&] { return Ask(Get, "/tournaments/today", "", Ann).Body; };
  const std::string morning = standings();
  // With the clock unchanged, two requests must give the same text. Later the standings differ
  // although Ann has sent no score.
  EXPECT_EQ(standings(), morning);
  Server->SetTime(DateTime::Utc(2024, 3, 5, 23));
  EXPECT_NE(standings(), morning);
}

TEST_F(StandIn, ActsUnheardAndActsTwice) {
  Server->SetCondition(ServerCondition::Unheard);
  // The client gets no status, but the server has stored the profile all the same, as the 200
  // below shows.
  EXPECT_EQ(Ask(Put, "/player-profiles", Profile(Ann)).StatusCode, 0);
  Server->SetCondition(ServerCondition::AskedTwice);
  EXPECT_EQ(Ask(Get, "/player-profiles/" + Ann).StatusCode, 200);
  // Bob is new, so a single request would get 204. Here the first round stores him, and the answer
  // comes from the second, which finds him there.
  EXPECT_EQ(Ask(Put, "/player-profiles", Profile(Bob)).StatusCode, 409);
}

TEST_F(StandIn, OffersAFolderOfContentUnderItsDigest) {
  const std::string bundle = Ask(Get, "/content/content/1/00.json").Body;
  EXPECT_THAT(bundle, HasSubstr(R"("symbols/lily.json":")"));
  // The digest is taken over the bundle exactly as it was delivered, so a difference of one byte
  // between the two would show.
  EXPECT_EQ(Ask(Get, "/content/content/1/catalogue.json").Body,
            R"({"DataHolder":")" + platform::Sha256Hex(bundle) + R"("})");
  EXPECT_EQ(Ask(Get, "/content/live/1/catalogue.json").Body, "{}") << "nothing is newer than what ships";
  EXPECT_EQ(Ask(Get, "/content/engine/1/catalogue.json").StatusCode, 404);
}

TEST_F(StandIn, LeavesADamagedFileAlone) {
  platform::ReplaceFile(File, R"({"Accounts":7})");
  // The text is valid JSON, but the server refuses a number for Accounts. By then emplace has
  // destroyed the old server, so the check below also proves that this one did not write its own
  // state over the file.
  EXPECT_THROW(Restart(), platform::Exception);
  EXPECT_EQ(platform::ReadFile(File), R"({"Accounts":7})");
}

}  // namespace

}  // namespace sandbox
