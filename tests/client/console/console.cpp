#include "client/console/console.h"

#include <gmock/gmock.h>

#include <fstream>

#include "client/analytics/debug/debug_switches.h"
#include "client/console/saved_user_reports.h"
#include "client/contracts/service_settings.h"
#include "client/infra/content/server_config.h"
#include "client/infra/identity/player_identity.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/engine_host/engine_host.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/integration/store/raw_game_data.h"
#include "client/reporting/crashes/report_data.h"
#include "client/utils/logs/compression_utils.h"
#include "tests/client/support/journal.h"
#include "tests/client/support/save.h"

namespace client {
namespace {

using platform::TimeSpan;
using testing::SizeIs;

const std::string DigestOfAbc = "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad";

struct Tester : GamePlayer {
  explicit Tester(std::int64_t gems = 0, robot::Options options = {})
      : GamePlayer(Save().WithGems(gems), std::move(options)) {
    for (int taps = 0; taps < 7; ++taps) Tap("debugCorner");
    Tap("Dev Console");
  }
  void Unlock() {
    Get<ServiceSettings>().ConsoleAccessDigest = DigestOfAbc;
    EnterAbc();
  }
  void EnterAbc() {
    Tap("password");
    Type("abc");
    Wait(0.1f);
  }
  void TapToRestart(const char* button) {
    const platform::Weak<platform::Scene> run = platform::TheScenes().Find("Game");
    Tap(button);
    Until([&] { return !run && IsOpen("NavigationBar"); }, "it has started anew");
  }
  std::int64_t Gems() const { return Get<PlayerDataController>().HardCurrency().Visual().Value(); }
};

TEST(Console, OffersNothingWithoutItsCode) {
  Tester tester;
  const auto isLocked = [&] { return !tester.CanTap("+1000 gems") && !tester.Sees("FB Logout"); };
  tester.Tap("password");
  tester.Type("a");
  tester.Press(platform::Key::Backspace);
  EXPECT_TRUE(isLocked()) << "no digest is not the digest of no code";

  tester.Unlock();
  EXPECT_TRUE(tester.CanTap("+1000 gems"));
  EXPECT_FALSE(tester.Sees("abc"));
  tester.Type("d");
  tester.Wait(0.1f);
  EXPECT_TRUE(isLocked());
}

TEST(Console, TakesTheCodeWhoseDigestTheHomeHolds) {
  for (const std::string& digest : {DigestOfAbc + "  -\n", std::string()}) {
    const TemporaryHome home;
    std::ofstream(home.Path + "/console_digest") << digest;
    Tester tester(0, {.Launch = {.Home = home.Path}});
    tester.EnterAbc();
    EXPECT_EQ(tester.CanTap("+1000 gems"), !digest.empty());
    tester.Type("d");
    tester.Wait(0.1f);
    EXPECT_FALSE(tester.CanTap("+1000 gems"));
  }
}

TEST(Console, GrantsMovesTheClockRecordsAndLogsOut) {
  Tester tester(5);
  tester.Unlock();
  tester.Tap("+1000 gems");
  tester.Until([&] { return tester.Gems() == 1005; }, "the gems are there");

  const ClientTimeProvider& clock = tester.Get<ClientTimeProvider>();
  for (const char* const step : {"+1 hour", "+1 hour", "+10 min", "−1 min"}) tester.Tap(step);
  EXPECT_EQ(clock.Offset(), TimeSpan());
  tester.Wait(2);
  EXPECT_EQ(clock.Offset(), TimeSpan::FromMinutes(129));
  tester.Tap("Reset");
  tester.Wait(2);
  EXPECT_EQ(clock.Offset(), TimeSpan());

  // The recording may be on already, because one player in twenty is always recorded.
  if (!tester.Sees("Recording")) {
    tester.ExpectError("Dev Console: Force recording");
    tester.Tap("Record");
  }
  EXPECT_TRUE(tester.Sees("Recording"));

  tester.Drag({540, 300}, {540, 1500});
  tester.Wait(1);
  tester.Tap("Copy all");
  EXPECT_THAT(Journalled(tester, {"CopyToClipboard", "Native ID: " + tester.Get<PlayerIdentity>().DeviceId()}),
              SizeIs(1));

  const auto stored = [&] { return tester.Get<EngineHost>().Store().GetPlayerState(); };
  stored()->IsSyncedWithFacebook = true;
  tester.Tap("closeButton");
  tester.Tap("FB Logout");
  EXPECT_FALSE(stored()->IsSyncedWithFacebook);
}

TEST(Console, LoadsTheSavedReportOnTheDeviceOrAsTheServers) {
  for (const bool asTheServers : {false, true}) {
    Tester tester;
    tester.Unlock();
    tester.Tap("Load a user");
    if (asTheServers) {
      tester.Tap("As cloud");
      tester.Tap("loadButton");
    } else {
      tester.TapToRestart("load");
    }
    // The gems include those of a level-up that was still waiting in the report's save.
    tester.Until([&] { return tester.Gems() >= 2500; }, "the report's player plays");
  }
}

TEST(Console, AReportIsDecodedAndWrittenAnewOnce) {
  SavedUserReportsRawReport report{.Title = "", .Data = CompressionUtils::Base64UrlEncode(R"({"s": 7})")};
  report.ScrambleUserId();
  EXPECT_EQ(LoadUserReport(report.Data)->Seed, 7);
  const platform::Ref<UserReportExtraData> decoded = report.ParsedData;
  report.ScrambleUserId();
  EXPECT_EQ(report.ParsedData, decoded);
}

TEST(Console, AReportThatCannotBeReadWholeChangesNothing) {
  GamePlayer player{Save()};
  player.ExpectError("The report's save cannot be read");
  const std::string runs = GetRawData(SavedRecord::Games);
  UserReportExtraData report;
  EXPECT_FALSE(TryReplaceLocalSave(report)) << "it has no player";
  report.PlayerData = GetRawData(SavedRecord::Player);
  report.TournamentEndDate = "{";
  EXPECT_FALSE(TryReplaceLocalSave(report));
  EXPECT_EQ(GetRawData(SavedRecord::Games), runs);

  report.TournamentEndDate.reset();
  EXPECT_TRUE(TryReplaceLocalSave(report));
  EXPECT_EQ(GetRawData(SavedRecord::Games), "");
}

TEST(Console, ClearingForgetsThePlayerAndKeepsTheSwitches) {
  Tester tester(4321);
  tester.Unlock();
  for (const char* const toggle : {"disablePreviousIDToggle", "setServerConfigToDevUrl", "abTestingToggle"})
    tester.Tap(toggle);
  tester.TapToRestart("Clear");
  EXPECT_LT(tester.Gems(), 4321);
  EXPECT_THAT(tester.Get<PlayerIdentity>().DeviceId(), testing::StartsWith("OVERRIDE_"));
  EXPECT_TRUE(tester.Get<ServerConfig>().OverrideServerConfigToDevUrl());
  EXPECT_TRUE(EditorDebug::IsEnabled(DebugFeature::AbTesting));
  EXPECT_FALSE(EditorDebug::IsEnabled(DebugFeature::AssetValidation));
  EXPECT_FALSE(tester.CanTap("Dev Console"));
}

TEST(Console, TellsWhenTheNextInterstitialIsDue) {
  EXPECT_EQ(DescribeInterstitialCountdown(true, 5), "Has Removed Interstitial Ads");
  EXPECT_EQ(DescribeInterstitialCountdown(false, {}), "Interstitial not setup yet");
  EXPECT_EQ(DescribeInterstitialCountdown(false, 0), "Need To See Interstitial");
  EXPECT_EQ(DescribeInterstitialCountdown(false, 3725), "Time Until Interstitial: 01:02:05");
}

}  // namespace
}  // namespace client
