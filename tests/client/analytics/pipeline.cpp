#include "client/analytics/analytics_controller.h"
#include "client/analytics/event_provider.h"
#include "client/analytics/events/player.h"
#include "client/analytics/events/run.h"
#include "client/analytics/events/sessions.h"
#include "client/analytics/inferred_events.h"
#include "platform/services/attribution.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct SilentAttribution : platform::IAttribution {
  std::optional<std::string> InstallationId() const override { return {}; }
  void SendEvent(std::string_view, const Values&) override {}
};

struct NotingAdapter : AnalyticsProvider {
  explicit NotingAdapter(const UserCardAnalyticContext& card) : AnalyticsProvider(card) { Initialize(); }
  void Init() override { SetInitialized(); }
  platform::Task<bool> SendEvent(const IAnalyticsEventV2& event) override {
    if (IsBroken) throw platform::Exception("service down");
    Heard.push_back(event.Name());
    Last = event.ToDictionary();
    return platform::Task<bool>::FromResult(true);
  }
  void SetAnalyticProperties(UserCardInfoType type, const std::string& data) override {
    Heard.push_back(platform::ToString(type) + "=" + data);
  }

  std::vector<std::string> Heard;
  AnalyticsParameters Last;
  bool IsBroken = false;
};

struct ProviderWithContext : AnalyticsEventProviderV2 {
  EnrichedEvent OverrideEvent(platform::Ref<const IAnalyticsEventV2> event) override {
    const auto composite = platform::Make<AnalyticsCompositeEvent>(event);
    composite->Add(Context);
    return {composite, Context};
  }
  AnalyticsParameters Context;
};

struct AnalyticsPipeline : platform::SmallScene {
  AnalyticsPipeline() {
    Card.Initialize();
    Events.Inject({Milestones});
  }
  void Start() {
    Hub = platform::Make<AnalyticsController>(std::vector<AnalyticsProvider*>{&FirstService, &Service});
    Hub->Publish();
  }

  SilentAttribution Attribution;
  UserCardAnalyticContext Card{{Attribution}};
  NotingAdapter FirstService{Card}, Service{Card};
  ProviderWithContext Events;
  InferredEventsManager Milestones{{Events}};
  platform::Ref<AnalyticsController> Hub;
};

TEST_F(AnalyticsPipeline, EarlyEventsLeaveInOrderWithTheContextOfThatMoment) {
  SendAnalytics(Events, WorldClearedAnalyticsEvent());
  SendAnalytics(Events, LanguageChangedAnalyticEvent{"Spanish"});
  Events.Context = {{"Stage", 2}, {"Language", "English"}};
  Start();
  EXPECT_THAT(Service.Heard, ElementsAre("world_cleared", "language_set"));
  EXPECT_TRUE(Service.Last == (AnalyticsParameters{{"Name", "language_set"}, {"Language", "English"}, {"Stage", 2}}));
}

TEST_F(AnalyticsPipeline, NoFailureReachesTheSenderOrAnotherService) {
  Start();
  FirstService.IsBroken = true;
  SendAnalytics(Events, WorldClearedAnalyticsEvent());
  SendAnalytics(Events, QuestionMarkAnalyticsEvent());
  Hub = nullptr;
  SendAnalytics(Events, WorldClearedAnalyticsEvent());
  EXPECT_THAT(Service.Heard, ElementsAre("world_cleared"));
  EXPECT_THAT(TakeErrors(), testing::IsSupersetOf(
                                {HasSubstr("service down"), HasSubstr("needs an option"), HasSubstr("Tried to send")}));
}

TEST_F(AnalyticsPipeline, AServiceThatHasStartedGetsTheUserCardAndEachChange) {
  Card.AddToUserCard(UserCardInfoType::PlayerID, "ann");
  EXPECT_THAT(Service.Heard, testing::IsEmpty());
  Start();
  Card.AddToUserCard(UserCardInfoType::PlayerID, std::nullopt);
  Card.AddToUserCard(UserCardInfoType::PlayerID, "bo");
  Attribution.ConversionDataReceived.Invoke({{"source", "poster"}});
  EXPECT_THAT(Service.Heard, ElementsAre("PlayerID=ann", "PlayerID=bo", R"(Campaign={"source":"poster"})"));
}

TEST_F(AnalyticsPipeline, EachMilestoneIsSentOnce) {
  Start();
  for (int round = 0; round < 2; ++round) {
    for (const int stage : {5, 6, 21}) {
      Events.Context = {{"Stage", stage}};
      SendAnalytics(Events, StageClearedAnalyticsEvent());
    }
    SendAnalytics(Events, ReviveAnalyticsEvent{.GemCost = round == 0 ? 50 : 0});
    for (const int level : {11, 12, 13}) SendAnalytics(Events, PlayerLevelUpAnalyticsEvent{level, false});
    for (const int day : {2, 3, 1}) SendAnalytics(Events, NewSessionStart{"", "", "", "", day, 0, 0});
  }
  for (const char* plain : {"stage_cleared", "revived", "player_level_up", "new_session_start"})
    std::erase(Service.Heard, plain);
  EXPECT_THAT(Service.Heard,
              ElementsAre("stage_5th", "stage_21th", "herolvl_12", "retention_d3", "retention_d1", "revive_gems"));
}

TEST_F(AnalyticsPipeline, TheEngineIsRedirectedByOneHoldAtATime) {
  Start();
  EngineAnalyticsProvider forEngine({Events});
  engine::EmptyAnalyticsEventProvider nowhere;
  platform::Hold first = forEngine.OverrideProvider(nowhere);
  forEngine.OverrideProvider(Events).Dispose();
  SendAnalytics(forEngine, SessionEnd());
  first.Dispose();
  SendAnalytics(forEngine, WorldClearedAnalyticsEvent());
  EXPECT_THAT(Service.Heard, ElementsAre("world_cleared"));
  EXPECT_THAT(TakeErrors(), testing::Contains(HasSubstr("Override provider already set")));
}

}  // namespace
}  // namespace client
