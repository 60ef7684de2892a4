#include "client/contracts/notices.h"
#include "client/contracts/online_popups.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/utils/time/remote_time.h"
#include "engine/meta/online/settings.h"
#include "platform/device/application_events.h"
#include "tests/support/frames.h"
#include "tests/support/recorded_debug.h"
#include "tests/support/scripted_web.h"

namespace client {
namespace {

using namespace std::chrono_literals;

struct Connectivity : testing::Test, ILoadingScreen, INoInternetPopup {
  Connectivity() {
    Internet.Inject({*this, *this});
    Internet.Initialize();
  }
  ~Connectivity() override { Internet.Dispose(); }

  platform::Hold ShowLoadingScreen(SharedResourceAccess::Key holder) override { return Loading.Acquire(holder); }
  void ShowNoInternetPopup() override { ++Popups; }

  int SecondsToNextCheck() {
    int seconds = 0;
    for (; Web.RequestsInFlight() == 0 && seconds < 100; ++seconds) platform::RunFrames(1, 1s);
    return seconds;
  }
  void Answer(int statusCode) {
    Web.Calls.back().Answer(statusCode);
    platform::RunFrames(2, 0s);
  }

  platform::Application Running;
  engine::ScriptedWeb Web;
  engine::RecordedDebug Debug;
  engine::ConnectivitySettings Settings{"", "http://127.0.0.1/204", ""};
  SharedResourceAccess Loading;
  int Popups = 0;
  HasInternetCached Internet{Web, Settings, Debug};
};

TEST_F(Connectivity, ChecksSeldomOnlineAndOftenOffline) {
  Answer(204);
  EXPECT_TRUE(Internet.HasInternetConnection().Value());
  EXPECT_EQ(SecondsToNextCheck(), 30);
  Answer(0);
  EXPECT_FALSE(Internet.HasInternetConnection().Value());
  EXPECT_EQ(SecondsToNextCheck(), 5);
}

TEST_F(Connectivity, TheStartOfTheGameWaitsForTheFirstCheckButNotForLong) {
  const auto impatient = Internet.HasInternetConnectionAtStart();
  platform::RunFrames(3, 1s);
  EXPECT_FALSE(impatient.Result());
  const auto patient = Internet.HasInternetConnectionAtStart();
  Answer(204);
  EXPECT_TRUE(patient.Result());
}

TEST_F(Connectivity, ACheckThatAPauseCutsShortSaysNothing) {
  Answer(204);
  SecondsToNextCheck();
  platform::TheApplicationEvents().PauseChanged.SafeInvoke(true);
  EXPECT_EQ(SecondsToNextCheck(), 100);
  EXPECT_TRUE(Internet.HasInternetConnection().Value());

  platform::TheApplicationEvents().PauseChanged.SafeInvoke(false);
  EXPECT_EQ(SecondsToNextCheck(), 0);
}

TEST_F(Connectivity, TheServersTimeComesEvenAfterALongOutage) {
  RemoteTime::Init(Web, "http://127.0.0.1/time");
  const auto answerAll = [this](int statusCode) {
    for (std::size_t call = 0; call < Web.Calls.size(); ++call) {
      if (Web.Calls[call].Source.Task().IsCompleted()) continue;
      Web.Calls[call].Source.Complete({statusCode, {{"Date", "Sun, 06 Nov 1994 08:49:37 GMT"}}, {}, {}});
    }
    platform::RunFrames(1, 1s);
  };
  for (int seconds = 0; seconds < 120; ++seconds) answerAll(0);
  EXPECT_EQ(RemoteTime::GetCachedRemoteTime(), std::nullopt);
  for (int seconds = 0; seconds < 10; ++seconds) answerAll(204);
  EXPECT_NE(RemoteTime::GetCachedRemoteTime(), std::nullopt);
}

TEST_F(Connectivity, APlayerWhoWaitsSeesTheLoadingScreenAndThenThePopup) {
  Answer(204);
  const auto check = Internet.CheckInternetConnectionAndShowNoConnectionPopup();
  EXPECT_TRUE(Loading.IsUsed());
  Answer(0);
  EXPECT_FALSE(check.Result());
  EXPECT_FALSE(Loading.IsUsed());
  EXPECT_EQ(Popups, 1);
}

}  // namespace
}  // namespace client
