#include "client/state/settings/game_settings.h"

#include "client/utils/data/player_pref_field.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/module.h"
#include "client/utils/time/game_time.h"
#include "platform/sound/audio_source.h"
#include "sandbox/services/simulated_analytics.h"
#include "sandbox/services/simulated_diagnostics.h"
#include "tests/support/small_scene.h"

namespace client {
namespace {

struct SettingsServices {
  sandbox::Journal Calls;
  sandbox::SimulatedGameAnalytics Game{Calls};
  sandbox::SimulatedGeneralAnalytics General{Calls};
  sandbox::SimulatedCrashReporting Crashes{Calls};
  sandbox::SimulatedRemoteConfig Remote{Calls};
};

struct Settings : SettingsServices, platform::SmallScene {
  GameSettingsController& Launch() {
    AnalyticsModule.RegisterTypes();
    StateSettingsModule.RegisterTypes();
    platform::TheAssets().Add("scenes/global.yaml", "root: {AbTestingController: {}}");
    platform::TheScenes().StartGlobal(
        [this](platform::Scope& scope) {
          scope.RegisterInstance<platform::IRemoteConfig>(Remote);
          scope.RegisterInstance<platform::IGameAnalytics>(Game);
          StateSettingsModule.InstallGlobal(scope);
        },
        "Global");
    return platform::TheScenes().Global().Get<GameSettingsController>();
  }
  static std::string Stored() { return PlayerPrefUtil::GetText("GameSettings"); }
};

TEST_F(Settings, ANewPlayerGetsTheTestedSpeedOnceItIsKnown) {
  Remote.OnServer = {{"StartingAnimationSpeed", 1.7}};
  GameSettingsController& settings = Launch();
  EXPECT_EQ(settings.AnimationSpeed(), 0.3f);
  EXPECT_EQ(Stored(), "");

  CrashlyticsBridge::Init(Crashes, General).Forget();
  platform::RunFrames(10);
  EXPECT_THAT(Stored(),
              testing::MatchesRegex(R"(\{"SoundEffectsVolume":0.66,"MusicVolume":0.25,"NotificationsEnabled":true,)"
                                    R"("VibrationsEnabled":true,"AnimationSpeed":1(.0)?,"IsJackpotEnabled":true\})"));
  EXPECT_EQ(GameTime::TimeScale(), settings.GetAnimationSpeedValueFromCurve(1));
}

TEST_F(Settings, WhatWasStoredTakesEffect) {
  PlayerPrefUtil::SetText(OfPlayer("GameSettings"), R"({"SoundEffectsVolume":0.002,"AnimationSpeed":0})", false);
  GameSettingsController& settings = Launch();
  EXPECT_EQ(platform::TheMixer().GetFloat("SfxVolume"), -80);
  EXPECT_NEAR(platform::TheMixer().GetFloat("MusicVolume"), -12.04, 0.01);
  EXPECT_LT(GameTime::TimeScale(), 1);
  EXPECT_TRUE(settings.UserNotificationEnabled().Value());
}

TEST_F(Settings, OverridesAreNeverStored) {
  GameSettingsController& settings = Launch();
  settings.OnAnimationSpeedChanged(0.5f);
  const float playersScale = GameTime::TimeScale();
  {
    const platform::Hold autoSpin = settings.OverrideAnimationSpeed(1);
    const platform::Hold goblin = settings.OverrideMusicVolume(0);
    settings.OnVibrateChanged(false);
    EXPECT_GT(GameTime::TimeScale(), playersScale);
    EXPECT_EQ(platform::TheMixer().GetFloat("MusicVolume"), -80);
    EXPECT_THAT(Stored(), testing::HasSubstr(R"("MusicVolume":0.25,"NotificationsEnabled":true,)"
                                             R"("VibrationsEnabled":false,"AnimationSpeed":0.5,)"));
  }
  EXPECT_EQ(GameTime::TimeScale(), playersScale);
  EXPECT_GT(platform::TheMixer().GetFloat("MusicVolume"), -80);
}

}  // namespace
}  // namespace client
