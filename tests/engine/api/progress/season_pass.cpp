#include "engine/config/progress/season_pass.h"

#include "engine/foundations/analytics.h"
#include "engine/foundations/module.h"
#include "engine/model/notifications/progress.h"
#include "tests/support/lobby_bench.h"
#include "tests/support/test_rewards.h"

namespace engine {

namespace {

using platform::TimeSpan;
using testing::ElementsAre;
using enum ResponseResultType;

struct RecordedAnalytics final : IAnalyticsEventProvider {
  void Deliver(MakeEvent makeEvent) override { Events.push_back(makeEvent()); }

  std::vector<platform::Ref<const IAnalyticsEventV2>> Events;
};

// The first season lasts a week. Its milestones take 100, 100 and 200, and pay 1, 2 and 3 gems, or 10, 20 and 30.
struct Seasons : testing::Test, LobbyBench {
  Seasons() {
    First->Id = Content.SeasonPassConfig->SeasonPasses.front();
    First->SeasonLengthInDays = 7;
    First->VaultStepCurrencyConverter.StepSize = 10;
    First->VaultStepCurrencyConverter.HardCurrencyPerStep = 5;
    for (const auto [target, gems] : {std::pair(100, 1), {100, 2}, {200, 3}}) {
      MilestoneMetadata& milestone = First->Milestones.emplace_back();
      milestone.CurrencyTargetToComplete = target;
      milestone.FreeTierReward = HardCurrency(gems);
      milestone.PaidTierReward = HardCurrency(10 * gems);
    }
    *std::ranges::find(Content.SeasonPasses, First->Id, [](const auto& season) { return season->Id; }) = First;
    const auto config = platform::Make<SeasonPassConfig>(*Content.SeasonPassConfig);
    config->SeasonPassCurrencyRewardsAtStages.Set(2, 3);
    Content.SeasonPassConfig = config;
    Load();
    RegisterAnalyticsEventProvider(Services.Container(), Analytics);
    Enter();
  }

  SeasonPassData& Pass() { return Player().SeasonPass.value(); }
  void Earn(std::int32_t currency) {
    Pass().SeasonPassCurrencyAmount += currency;
    Wait({});
  }
  Reply<ClaimSeasonPassMilestoneRewardResponse> Claim(std::int32_t index, bool isFree) {
    return Api.ClaimSeasonPassMilestoneReward({index, isFree});
  }
  std::vector<std::string> ExpectNoClaim(std::int32_t index, bool isFree) {
    return ExpectRefused(Fail, [&] { return Claim(index, isFree); });
  }
  platform::Ref<const SeasonPassEndedNotification> EndSeason() {
    const auto response = Wait(TimeSpan::FromDays(100));
    return platform::Ref(NotificationsOf<SeasonPassEndedNotification>(*response).at(0).Get());
  }

  const platform::Ref<SeasonPassMetadata> First = platform::Make<SeasonPassMetadata>();
  RecordedAnalytics Analytics;
};

TEST_F(Seasons, EachRewardIsClaimedOnceAndThePaidOnesOnlyWithThePass) {
  Earn(250);
  EXPECT_EQ(Pass().SeasonPassCurrencyAmount, 50);
  EXPECT_THAT(ExpectNoClaim(2, true), Logged("state Locked"));
  EXPECT_THAT(ExpectNoClaim(0, false), Logged("state Locked"));
  EXPECT_THAT(ExpectNoClaim(-1, true), Logged("has 3 milestones"));
  EXPECT_THAT(ExpectNoClaim(3, true), Logged("has 3 milestones"));

  (*this)(Api.BuySeasonPass({}));
  Earn(150);
  for (const bool isFree : {true, false}) {
    for (const int index : {2, 0, 1}) {
      EXPECT_THAT(AmountsOf((*this)(Claim(index, isFree))->Rewards), ElementsAre((index + 1) * (isFree ? 1 : 10)));
      EXPECT_THAT(ExpectNoClaim(index, isFree), Logged("state Claimed"));
    }
  }
  EXPECT_EQ(Gems(), 66);

  (*this)(Api.BuySeasonPass({}));
  EXPECT_EQ(TakeProblems().size(), 3u);
  ExpectNoClaim(0, false);
}

TEST_F(Seasons, AreNotToBeHadByANewcomer) {
  Player().Progress.XpData.Level = 0;
  Player().SeasonPass.reset();
  EXPECT_THAT(ExpectRefused(Fail, [&] { return Api.BuySeasonPass({}); }), Logged("season pass data is null"));
  EXPECT_THAT(ExpectNoClaim(0, true), Logged("season pass data is null"));
}

TEST_F(Seasons, CertainStagesEarnExtraUnlessTheRunIsEndless) {
  // The second stage pays 2, because each stage pays its number, and 3 more.
  for (const auto [isEndless, total] : {std::pair(false, 5), {true, 7}}) {
    StartRun();
    Game().GameSessionData.StagesCompleted = 1;
    Game().WorldData.IsEndlessMode = isEndless;
    CompleteStage();
    (*this)(Api.EndGame({}));
    EXPECT_EQ(Pass().SeasonPassCurrencyAmount, total);
  }
}

TEST_F(Seasons, APaidOneDoesNotEndByTheDevicesClockAlone) {
  (*this)(Api.BuySeasonPass({}));
  Clock.IsTrusted = false;
  Wait(TimeSpan::FromDays(30));
  EXPECT_TRUE(Pass().DidPay);
  Clock.IsTrusted = true;
  Wait({});
  EXPECT_FALSE(Pass().DidPay);
}

TEST_F(Seasons, NotedByAClockThatWasAheadBeginNow) {
  for (const bool isPaid : {false, true}) {
    Pass().DidPay = isPaid;
    Pass().StartDateUtc = Clock.Now.AddDays(400);
    Clock.IsTrusted = false;
    Wait({});
    EXPECT_EQ(Pass().StartDateUtc > Clock.Now, isPaid) << "the device's clock may be behind now";
    Clock.IsTrusted = true;
    Wait({});
    EXPECT_EQ(Pass().StartDateUtc, Clock.Now);
  }
}

TEST_F(Seasons, TheEndKeepsWhatWasLeftForOneClaimAndBeginsTheNext) {
  (*this)(Api.BuySeasonPass({}));
  Earn(495);
  (*this)(Claim(0, true));
  (*this)(Claim(1, false));
  Wait(TimeSpan::FromDays(7));
  EXPECT_EQ(Pass().Id, First->Id);

  const auto ended = EndSeason();
  EXPECT_EQ(ended->SeasonNumber, 1);
  EXPECT_THAT(AmountsOf(ended->AutoClaimedRewards), ElementsAre(10, 2, 3, 30));
  EXPECT_EQ(ended->GemAmountFromVault, 45);
  EXPECT_NE(Pass().Id, First->Id);
  EXPECT_EQ(Pass().StartDateUtc, Clock.Now);
  EXPECT_FALSE(Pass().DidPay);
  ASSERT_EQ(Analytics.Events.size(), 1u);
  EXPECT_EQ(Analytics.Events[0]->ToDictionary().At("stars_cumulated"), AnalyticsValue(std::int64_t{495}));

  const auto claim = [&] {
    return Api.ClaimEndOfSeasonPassNotification(ClaimEndOfSeasonPassNotificationRequest(*ended));
  };
  (*this)(claim());
  EXPECT_EQ(Gems(), 66 + 45);
  ExpectRefused(Fail, claim);

  EXPECT_EQ(EndSeason()->SeasonNumber, 2);
  EXPECT_EQ(Pass().Id, First->Id);
}

TEST_F(Seasons, TheVaultOpensOnlyAfterTheLastMilestoneAndHasALimit) {
  for (const auto [currency, gems] : {std::pair(399, 0), {std::numeric_limits<int>::max(), 150}}) {
    Player().SeasonPass.reset();
    Player().ClaimableNotifications.clear();
    Wait({});
    Earn(currency);
    EXPECT_EQ(EndSeason()->GemAmountFromVault, gems);
  }
}

TEST_F(Seasons, OutliveContentThatDropsMilestonesWhichThePlayerHadReached) {
  Earn(400);
  First->Milestones.resize(1);
  EXPECT_EQ((*this)(Api.BuySeasonPass({}))->Result, Ok);
  EXPECT_THAT(AmountsOf(EndSeason()->AutoClaimedRewards), ElementsAre(1, 10));
}

TEST_F(Seasons, GiveAMilestoneThatContentHasAddedAlsoIfTheyAreOverByThen) {
  Earn(550);
  First->Milestones.push_back(First->Milestones.front());
  const auto ended = EndSeason();
  EXPECT_THAT(AmountsOf(ended->AutoClaimedRewards), ElementsAre(1, 2, 3, 1));
  EXPECT_EQ(ended->GemAmountFromVault, 25);
}

TEST_F(Seasons, AreNotPaidWhileTheNextCannotBegin) {
  Earn(100);
  Content.SeasonPasses = {First};
  Load();
  Wait(TimeSpan::FromDays(8));
  EXPECT_THAT(Player().ClaimableNotifications, testing::IsEmpty());
  EXPECT_THAT(TakeProblems(), Logged("SeasonPassController failed"));
}

}  // namespace

}  // namespace engine
