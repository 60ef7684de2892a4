#include "client/screens/offers/progression_model.h"
#include "tests/client/screens/offers/support.h"

namespace client {

namespace {

TEST(ProgressionScore, StopsAtTheFirstStageThatIsNotClaimed) {
  const KinoaProgressionStage stages[] = {{100}, {200}, {300}};
  const struct {
    std::int32_t Score, Claimed;
    ProgressionScoreInfo Shown;
  } cases[] = {{50, 0, {50, 100, 0}},   {100, 0, {100, 100, 0}}, {450, 0, {100, 100, 0}}, {450, 1, {200, 200, 1}},
               {450, 2, {150, 300, 2}}, {600, 2, {300, 300, 2}}, {650, 3, {50, 0, 3}}};
  for (const auto& [score, claimed, shown] : cases)
    EXPECT_EQ(GetScoreInfo(score, stages, claimed), shown) << score << " with " << claimed << " claimed";
}

struct Progression : OffersTest {
  static constexpr const char* Popup = "KinoaProgressionTemplate";
  static constexpr const char* Festival = "lantern_festival";

  void SetUp() override {
    Deliver(Festival);
    Player.BeGreeted();
    UntilOpen(Popup);
    EXPECT_FALSE(Player.CanTap("claimButton"));
    Player.Tap("close");
    Player.UntilClosed(Popup);
  }
  void Claim() {
    Player.Tap("claimButton");
    Player.UntilClosed(Popup);
  }
};

TEST_F(Progression, ComesUpForAReachedStageAndEndsWithItsLastClaim) {
  const std::int64_t gems = Gems(), florins = Florins();
  Service().AddScore(Festival, 99.5);
  Player.BeGreeted();
  Player.Wait(1);
  EXPECT_FALSE(Player.IsOpen(Popup));
  Service().AddScore(Festival, 600);
  Player.BeGreeted();
  UntilOpen(Popup);
  EXPECT_FALSE(Player.CanTap("close"));
  Claim();

  OpenNews();
  for (const char* const stage : {"Prize 2 of 3", "Prize 3 of 3"}) {
    Player.Tap("A Festival Is On");
    Player.Until(stage);
    Claim();
  }
  EXPECT_EQ(Gems(), gems + 30 + 80);
  EXPECT_EQ(Florins(), florins + 250 + 600);
  EXPECT_FALSE(IsInInbox(Festival));
}

struct ProgressionInARun : OffersTest {
  ProgressionInARun() : OffersTest(Save().AtLevel(4).WithTheStagePaid()) {}
};

// The festival's popup opens again only when a prize can be claimed.
TEST_F(ProgressionInARun, AClearedStageAddsToItsScore) {
  Deliver(Progression::Festival);
  Service().AddScore(Progression::Festival, 90);
  Player.Play(1);
  Player.BeGreeted();
  Player.Until("100/100");
}

TEST_F(Progression, AClaimThatFailsCanBeMadeAgainAndPaysOnceThoughTheMessageHasComeTwice) {
  const std::int64_t florins = Florins();
  Service().AddScore(Festival, 100);
  Player.BeGreeted();
  UntilOpen(Popup);
  Player.ExpectError("GenericCrashlyticsException: Failed to update Kinoa about claimed stage");
  Service().Status = platform::LiveOpsStatus::ConnectionError;
  Claim();
  EXPECT_EQ(Florins(), florins);

  Service().Status = platform::LiveOpsStatus::Success;
  Service().AddScore(Festival, 10);
  Player.BeGreeted();
  UntilOpen(Popup);
  Service().AddScore(Festival, 10);
  Player.Wait(1);
  Player.Tap("claimButton");
  Player.Wait(6);
  EXPECT_FALSE(Player.CanTap("claimButton"));
  EXPECT_EQ(Florins(), florins + 250);
}

}  // namespace

}  // namespace client
