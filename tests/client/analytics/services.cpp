#include "client/analytics/ab_testing.h"
#include "client/analytics/analytics_data.h"
#include "client/analytics/events/milestones.h"
#include "client/analytics/events/offers.h"
#include "client/analytics/events/player.h"
#include "client/analytics/events/purchases.h"
#include "client/analytics/events/run.h"
#include "client/analytics/events/sessions.h"
#include "client/analytics/providers/providers.h"
#include "client/analytics/providers/typed_parameters.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/module.h"
#include "platform/container/scope.h"
#include "sandbox/services/simulated_analytics.h"
#include "sandbox/services/simulated_diagnostics.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct FailingRemoteConfig : sandbox::SimulatedRemoteConfig {
  using SimulatedRemoteConfig::SimulatedRemoteConfig;
  platform::Task<> SetDefaults(platform::TypedParameters defaults) override {
    if (IsMissing) throw platform::Exception("no service");
    return SimulatedRemoteConfig::SetDefaults(std::move(defaults));
  }
  bool IsMissing = false;
};

// The services have a struct of their own, because they must outlive the application.
struct OutsideServices {
  sandbox::Journal Calls, OtherCalls;
  sandbox::SimulatedAttribution Attribution{Calls};
  sandbox::SimulatedGameAnalytics Game{Calls};
  sandbox::SimulatedGeneralAnalytics General{Calls};
  sandbox::SimulatedCrashReporting Crashes{OtherCalls};
  FailingRemoteConfig Remote{OtherCalls};
};

struct AnalyticsServices : OutsideServices, platform::SmallScene {
  template <class T>
  void Send(AnalyticsProvider& provider, T args, AnalyticsParameters context = {}) {
    AnalyticsCompositeEvent event(platform::Make<AnalyticsEvent<T>>(args));
    event.Add(context);
    provider.SendEvent(event).Forget();
  }
  void StartCrashReporting() {
    CrashlyticsBridge::Init(Crashes, General).Forget();
    platform::RunFrames(10);
  }
  AbTestingController& LoadAbTests() {
    AnalyticsModule.RegisterTypes();
    platform::TheScenes().StartGlobal([this](platform::Scope& scope) {
      scope.RegisterInstance<platform::IRemoteConfig>(Remote);
      scope.RegisterInstance<platform::IGameAnalytics>(Game);
    });
    return *Load("  AbTestingController: {}").Get<AbTestingController>();
  }

  UserCardAnalyticContext Card{{Attribution}};
};

TEST_F(AnalyticsServices, AttributionHearsOnlyOfCompletedPurchases) {
  AppsflyerAnalyticsProvider provider({Card, Attribution});
  Send(provider, InAppPurchaseAnalyticsEvent{IapStatus::Cancelled, "o1", "gems", "USD", 4.99f});
  Send(provider, InAppPurchaseAnalyticsEvent{IapStatus::Completed, "o2", "gems", "USD", 4.99f});
  Send(provider, WorldClearedAnalyticsEvent(), {{"PlayerId", {}}});
  EXPECT_THAT(Calls.Lines(), ElementsAre(HasSubstr("af_revenue='4.99' af_content_id='gems' af_order_id='o2'"),
                                         HasSubstr("Name='world_cleared' PlayerId=''")));
}

TEST_F(AnalyticsServices, GameAnalyticsFollowsARunFromLevelToLevel) {
  DevToDevAnalyticsProvider provider({Card, Game});
  Send(provider, NewGameStartedEventV2());
  Send(provider, StageClearedAnalyticsEvent(), {{"Stage", 3}});
  Send(provider, WorldFailedAnalyticsEvent(), {{"Stage", 3}});
  Send(provider, TutorialStateSetAnalyticsEvent{TutorialStateType::TutorialStateStart, true});
  EXPECT_THAT(
      Calls.Lines(),
      ElementsAre(HasSubstr("Game_Count"), HasSubstr("Level_1"), HasSubstr("new_game_started"),
                  HasSubstr(R"("Level_3","successful":"true")"), HasSubstr(R"(StartProgression","level":"Level_4")"),
                  HasSubstr("stage_cleared"), HasSubstr(R"("Level_4","successful":"false")"), HasSubstr("world_failed"),
                  HasSubstr(R"("step":"-1")"), HasSubstr(R"("step":"1")"), HasSubstr("tutorial_state_set")));
}

TEST_F(AnalyticsServices, GameAnalyticsLosesNoMoreKeysThanItMust) {
  DevToDevAnalyticsProvider provider({Card, Game});
  Send(provider, LoadingTimeLogAnalyticEvent(),
       {{"Hero", 1}, {"SessionNumber", 2}, {"PlayerId", 3}, {"GameNumber", 4}, {"HasInternet", 5}, {"Stage", 6}});
  EXPECT_THAT(Calls.Lines(),
              ElementsAre(HasSubstr("FirstInternetCheck=0.0 Hero=1 GameNumber=4 HasInternet=5 Stage=6")));
}

TEST_F(AnalyticsServices, EachServiceGetsValuesInKindsThatItKnows) {
  const AnalyticsParameters values{{"none", {}},
                                   {"id", platform::Guid()},
                                   {"flag", true},
                                   {"day", platform::DateTime(1970, 1, 2)},
                                   {"status", IapStatus::Error}};
  EXPECT_EQ(sandbox::DescribeParameters(ForGameAnalytics(values)), "flag=true day=86400 status='Error'");
  EXPECT_EQ(sandbox::DescribeParameters(ForGeneralAnalytics(values)),
            "none='' id='00000000-0000-0000-0000-000000000000' flag=1 day=86400 status='Error'");

  const AnalyticsParameters lists{{"fits", std::vector{std::string(252, 'a') + "ñ"}},
                                  {"long", std::vector{std::string(254, 'a')}}};
  EXPECT_THAT(ForGameAnalytics(lists), ElementsAre(testing::Key("fits")));
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("longer than 255")));
}

TEST_F(AnalyticsServices, GeneralAnalyticsWaitsForItsService) {
  FirebaseAnalyticsProvider provider({Card, General});
  provider.Initialize();
  provider.Init();
  Card.AddToUserCard(UserCardInfoType::PlayerID, "ann");
  Send(provider, WorldClearedAnalyticsEvent());
  EXPECT_THAT(Calls.Lines(), testing::IsEmpty());
  StartCrashReporting();
  EXPECT_THAT(Calls.Lines(), testing::IsSupersetOf({HasSubstr("ann"), HasSubstr("world_cleared")}));
}

TEST_F(AnalyticsServices, TestedValuesAreDefaultsUntilTheServerSaysBetter) {
  Remote.OnServer = {{"TestName", "fast"}, {"StartingAnimationSpeed", "0.8"}, {"MaxEnergy", "plenty"}};
  AbTestingController& tests = LoadAbTests();
  EXPECT_EQ(tests.GetValueDouble(AbTestType::StartingAnimationSpeed), 0.36);
  EXPECT_FALSE(tests.AwaitReady().IsCompleted());
  StartCrashReporting();
  EXPECT_TRUE(tests.AwaitReady().IsCompleted());
  EXPECT_EQ(tests.GetValueDouble(AbTestType::StartingAnimationSpeed), 0.8);
  EXPECT_EQ(tests.GetValueLong(AbTestType::MaxEnergy), 5);
  EXPECT_THAT(Calls.Lines(), testing::Contains(HasSubstr("Name='fast'")).Times(1));
}

TEST_F(AnalyticsServices, NobodyWaitsForATestServiceThatIsMissing) {
  Remote.IsMissing = true;
  AbTestingController& tests = LoadAbTests();
  StartCrashReporting();
  EXPECT_TRUE(tests.AwaitReady().IsCompleted());
  EXPECT_EQ(tests.GetValueLong(AbTestType::AdSpinInterval), 60);
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("no service")));
}

TEST_F(AnalyticsServices, CountersAndFirstTimesOutlastALaunch) {
  Remote.OnServer = {{"TestName", "fast"}};
  AnalyticsDataManagerV2 first, second;
  first.Init("a");
  first.OnNewGameStarted(12);
  EXPECT_TRUE(first.IsFirstTime(&AnalyticsSavedDataV2::SentFirstSpin));
  second.Init("b");
  EXPECT_FALSE(second.IsFirstTime(&AnalyticsSavedDataV2::SentFirstSpin));
  EXPECT_THAT(PlayerPrefUtil::GetText("AnalyticsDataManagerV2::_analyticsSavedDataV2"),
              testing::StartsWith(R"({"SessionNumber":2,"GameNumber":12,"SentFirstOpen":false,)"));

  LoadAbTests();
  StartCrashReporting();
  EXPECT_EQ(second.ABTestId(), "fast");
}

TEST_F(AnalyticsServices, ABrokenRequestIdLeavesTheLastHash) {
  AnalyticsDataManagerV2 data;
  const std::int64_t hash = data.SetLastRequestId("0f8fad5b-d9cb-469f-a165-70867728950e");
  EXPECT_NE(hash, 0);
  EXPECT_EQ(data.SetLastRequestId("torn"), 0);
  EXPECT_EQ(data.LastRequestIdAsLong(), hash);
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("torn")));
}

}  // namespace
}  // namespace client
