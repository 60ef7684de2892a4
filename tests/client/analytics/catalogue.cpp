/*
 * Tests what analytics events report and how a crash's stack trace is summed up. Reported flattens
 * an event's dictionary into one line of text, and a table pairs such lines with a piece that each
 * must contain. Because a piece often spans several parameters, it also pins their order.
 */
#include "client/analytics/events/milestones.h"
#include "client/analytics/events/offers.h"
#include "client/analytics/events/player.h"
#include "client/analytics/events/progression.h"
#include "client/analytics/events/purchases.h"
#include "client/analytics/events/run.h"
#include "client/analytics/events/sessions.h"
#include "platform/core/exception.h"

namespace client {
namespace {

// Returns the event's parameters as "key=value …", with ~ for absent values.
template <class T>
std::string Reported(T args) {
  // A space follows each value, the last one included. An expected text that ends in a space
  // therefore checks the whole value, and "OrderId= " tells an empty one from an absent "~".
  std::string text;
  for (const auto& [key, value] : AnalyticsEvent<T>(args).ToDictionary())
    text += key + "=" + (value.IsAbsent() ? "~" : value.ToString()) + " ";
  return text;
}

TEST(AnalyticsCatalogue, DerivesParametersFromWhatSendersKnow) {
  // One id serves for all options, so the expected text can be made from it although it is new in
  // each run.
  const platform::Guid id = platform::Guid::New();
  // Many cases stand for an edge: a slot of 0 is reported as 1, an id that is no number as 0, and
  // a loading time that wasn't measured as 0. With three ids, Option3 is reported as the id, and
  // with four it is empty.
  const std::pair<std::string, std::string> cases[] = {
      {Reported(PreloaderFunnel{FunnelType::PreloaderLoaded}), "Name=preloader_funnel Funnel=1 "},
      {Reported(InAppPurchaseFailAnalyticsEvent{"", "gems", {}, 4.99f, "Unknown"}),
       "OrderId= Package=gems Currency=~ Value=4.99 "},
      {Reported(RerollEntityPickAnalyticsEvent{engine::EntityType::Relic, 3}), "EntityTypeName=Equipment Price=3"},
      {Reported(RelicUnlockedAnalyticsEvent{{}, true, 0}), "HeroName=StartingHero IsGeneric=True SlotNumber=1"},
      {Reported(ClaimSeasonPassAnalyticsEvent{{}, true, 1, 2, {}, {5, 1}, {"", "x"}}),
       "RewardType=[] Amount=[5,1] EquipmentID=[,x]"},
      {Reported(QuestionMarkAnalyticsEvent{id, {"a", "b"}, 1}), "Option2=b Option3=~ Option4=~ PickedOption=1"},
      {Reported(FirstPickEventV2{{}, id, {id, id, id, id}, {}}), "Option3= EntityBoosterId= "},
      {Reported(FirstPickEventV2{{}, id, {id, id, id}, {}}), "Option3=" + id.ToString()},
      {Reported(AdShownAnalyticsEvent{AdShowResult::Failed, "Revive", "late", {}}), "PlacementKey=~ Name=ad_seen "},
      {Reported(TournamentEndedAnalyticEvent{engine::HeroType::Knight, 2, 90, platform::DateTime::Utc(2026, 3, 7, 18)}),
       "HeroId=1 Rank=2 Score=90 StartingDate=2026-03-07 StartingHour=18"},
      {Reported(TutorialStateSetAnalyticsEvent{TutorialStateType::TutorialStateStart, true}),
       "StateValue=10 TutorialStateTypeName=TutorialStateStart StateTutorialIndex=1"},
      {Reported(AcceptNativeLocalNotificationPermissionAnalyticEvent{
           {CustomLocalNotificationTriggerType::PlayerCollectDailyGift}}),
       "native_permission_popup_playercollectdailygift TriggerType=PlayerCollectDailyGift"},
      {Reported(CloudSaveLoadedAnalyticsEvent{"odd", {}}), "LocalPlayerId=odd LocalPlayerIdAsLong=0 "},
      {Reported(LoadingTimeLogAnalyticEvent{{{ExecutionTimeLogType::LoadGameScene, 1.5}}}),
       "LoadCommonScene=0 LoadGameScene=1.5 FirstInternetCheck=0"},
  };
  // Only a piece is compared, so a case stays valid when an event gains parameters elsewhere.
  for (const auto& [reported, expected] : cases) EXPECT_THAT(reported, testing::HasSubstr(expected));
  // A single id is too few for this event, which must throw instead of reporting a partial choice.
  EXPECT_THROW(Reported(FirstPickEventV2{{}, id, {id}, {}}), platform::Exception);
}

TEST(AnalyticsCatalogue, ACrashNamesThreeOfOurFilesAndNothingOfTheMachine) {
  // The trace has five frames. The system header is skipped, what stands before "client/" and
  // "engine/" is cut off, and the fifth frame is left out because three files are already named.
  // Line numbers and functions go too, and a comma follows each name, even the last.
  EXPECT_EQ(SummariseStackTrace("/home/ann/client/ui/a.cpp:12 void Show()\n/usr/include/b.h:3 f\n../engine/c.h:1 g\n"
                                "platform/d.cpp:9 h\nclient/e.cpp:2 i"),
            "client/ui/a.cpp,engine/c.h,platform/d.cpp,");
}

}  // namespace
}  // namespace client
