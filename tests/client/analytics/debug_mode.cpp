#include "client/analytics/analytics_controller.h"
#include "client/analytics/debug/debug_config.h"
#include "client/analytics/debug/debug_switches.h"
#include "client/analytics/events/sessions.h"
#include "client/utils/module.h"
#include "platform/container/scope.h"
#include "platform/ui/input/button.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

struct DebugMode : ToolkitScene {
  DebugMode() {
    AnalyticsModule.RegisterTypes();
    platform::TheScenes().StartGlobal([](platform::Scope& scope) { scope.Register<OverrideIDDeveloperController>(); });
    Load("  use: debug/debug_config");
  }
  // Taps the corner, waits until the gesture has timed out, and returns whether debug mode is on.
  bool Tap(int times, int eighthsApart) {
    while (times-- > 0) {
      At("debugCorner").Get<platform::Button>()->Clicked.Invoke();
      platform::RunFrames(eighthsApart);
    }
    platform::RunFrames(16);
    return At("devModeIndicator").IsActive();
  }
};

TEST_F(DebugMode, SevenQuickTapsSwitchItAlsoWhileTimeStandsStill) {
  platform::Application::Loop().SetTimeScale(0);
  EXPECT_FALSE(Tap(6, 1));
  EXPECT_FALSE(Tap(20, 4));
  EXPECT_TRUE(Tap(14, 1));
  EXPECT_TRUE(PlayerPrefUtil::GetBoolean("DebugModeController::IsDebug", false));
  EXPECT_FALSE(Tap(7, 2));
}

TEST_F(DebugMode, ShowsAnalyticsEventsInTheLog) {
  const auto hub = platform::Make<AnalyticsController>(std::vector<AnalyticsProvider*>());
  hub->SendEvent(AnalyticsEvent(LanguageChangedAnalyticEvent{"English"}));
  Tap(7, 1);
  hub->SendEvent(AnalyticsEvent(LanguageChangedAnalyticEvent{"Spanish"}));
  EXPECT_THAT(Logged.Others, testing::ElementsAre(testing::HasSubstr("Language: Spanish")));
}

TEST_F(DebugMode, AButtonGoesWithItsHandle) {
  int clicks = 0;
  platform::Subscription added = First<DebugConfigController>().AddButton("Console", [&] { ++clicks; });
  const platform::Weak<platform::Button> button =
      At("buttonsContainer").GetInChildren<platform::Button>(platform::Inactive::Include);
  button->Clicked.Invoke();
  added.Dispose();
  platform::RunFrames(1);
  EXPECT_EQ(clicks, 1);
  EXPECT_FALSE(button);
}

TEST_F(DebugMode, OverriddenLoginIdsStayTheSameAfterARestart) {
  OverrideIDDeveloperController ids;
  EXPECT_EQ(ids.GetId("abc", engine::ExternalIdType::Anonymous), "abc");
  ids.SetOverrideLoginIds(true);
  const std::string id = ids.GetId("abc", engine::ExternalIdType::Anonymous);
  EXPECT_THAT(id, testing::MatchesRegex("OVERRIDE_abc_[0-9]+__DeviceID"));
  EXPECT_EQ(OverrideIDDeveloperController().GetId("abc", engine::ExternalIdType::Anonymous), id);
}

}  // namespace
}  // namespace client
