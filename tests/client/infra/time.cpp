/*
 * Checks the clock that the client shows its players and a countdown that is kept between starts.
 * Time comes from the simulated application loop, and a restart is imitated by building a new
 * object over the same stored values.
 */
#include "client/infra/time/client_time_provider.h"
#include "client/infra/time/player_pref_countdown.h"
#include "platform/device/application_events.h"
#include "tests/support/frames.h"
#include "tests/support/recorded_debug.h"

namespace client {
namespace {

using namespace std::chrono_literals;
using platform::TimeSpan;

TEST(ClientTime, AnOffsetIsRememberedAndMovesAllButLiveOperations) {
  const platform::Application running;
  const platform::DateTime now = platform::DateTime::UnixEpoch().AddDays(20'000);
  platform::Application::Loop().SetUtcNow(now);
  engine::RecordedDebug debug;
  // This provider is gone at once, so the one below can know the offset only from storage.
  ClientTimeProvider(debug).SetLocalOffset(TimeSpan::FromHours(1));

  const ClientTimeProvider time(debug);
  const platform::DateTime later = now + TimeSpan::FromHours(1);
  EXPECT_EQ(time.GetCurrentDateTimeForTournament(), later);
  EXPECT_EQ(time.GetCurrentDateTimeForKinoa(), now);
  // Fractions are cut towards zero: 1.9 gives 1 and -1.9 gives -1, not -2.
  EXPECT_EQ(time.GetRemainingSeconds(later + TimeSpan::FromSeconds(1.9)), 1);
  EXPECT_EQ(time.GetRemainingSeconds(later - TimeSpan::FromSeconds(1.9)), -1);
}

TEST(PlayerPrefCountdown, CountsOnlyWithTheFocusAndGoesOnAfterARestart) {
  const platform::Application running;
  std::optional<PlayerPrefCountdown> countdown(std::in_place, OfPlayer("coolDown"));
  const auto remaining = [&] { return countdown->RemainingTimeInSecondsToComplete().Value(); };
  countdown->CountDown(TimeSpan::FromSeconds(60));
  platform::RunFrames(20, 1s);
  platform::TheApplicationEvents().FocusChanged.SafeInvoke(false);
  // These 100 seconds pass without the focus and don't count, so 60 - 20 leaves 40.
  platform::RunFrames(100, 1s);
  EXPECT_EQ(remaining(), 40);

  countdown.emplace(OfPlayer("coolDown"));
  platform::RunFrames(10, 1s);
  EXPECT_EQ(remaining(), 30);
  // A single frame of 45 seconds overshoots the remaining 30, and the rest stops at 0 instead of
  // going negative.
  platform::RunFrames(1, 45s);
  countdown.emplace(OfPlayer("coolDown"));
  EXPECT_EQ(remaining(), 0);

  countdown->Clear();
  countdown.emplace(OfPlayer("coolDown"));
  EXPECT_FALSE(countdown->IsRunning());
}

}  // namespace
}  // namespace client
