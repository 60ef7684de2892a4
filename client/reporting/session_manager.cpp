/*
 * Tracks when an analytics session starts and ends, and counts its spins. WatchInput looks for
 * idleness in every frame and OnPauseChanged follows the application; both lead to StartSession
 * and EndSession, which raise the events. The id, the counters and the start time are shared by
 * these methods, so the order of the steps inside them matters.
 */
#include "client/reporting/session_manager.h"

#include "client/analytics/analytics_controller.h"
#include "client/infra/time/client_time_provider.h"
#include "client/utils/data/random_utils.h"
#include "engine/dto/player_dto.h"
#include "platform/async/application.h"
#include "platform/device/application_events.h"
#include "platform/device/input.h"

namespace client {

using platform::Application;
using platform::DateTime;

namespace {

// Drops the time of day, so that differences count calendar days in UTC: from 23:00 to 01:00 the
// next day is 1.
std::int64_t DayOf(DateTime time) { return (time - DateTime::UnixEpoch()).Ticks() / platform::TimeSpan::TicksPerDay; }

}  // namespace

void AnalyticsSessionManagerV2::Initialize() {
  _lastUnPauseTime = Application::Loop().UtcNow();
  _watching = Application::Loop().EveryFrame(platform::FramePhase::Update, [this] { WatchInput(); });
  _pauses = platform::TheApplicationEvents().PauseChanged.Add([this](bool isPaused) { OnPauseChanged(isPaused); });
}

void AnalyticsSessionManagerV2::Dispose() {
  _watching = {};
  _pauses.Dispose();
}

std::int64_t AnalyticsSessionManagerV2::SessionDurationInSeconds() {
  return static_cast<std::int64_t>((Application::Loop().UtcNow() - _lastUnPauseTime).TotalSeconds());
}

std::int64_t AnalyticsSessionManagerV2::SessionId() {
  // The id is made on first use and kept until EndSession clears it.
  if (!_sessionId) _sessionId = RandomUtils::LongRandom();
  return *_sessionId;
}

void AnalyticsSessionManagerV2::AddSpin(bool isTournamentSpin) {
  ++(isTournamentSpin ? _totalTournamentSessionSpins : _totalSessionSpins);
}

// Asks the clock each time, because the game may have been away for days since the engine's last answer.
std::int64_t AnalyticsSessionManagerV2::Retention() const {
  // Gives -1 until OnNewPlayer has supplied the day of creation.
  return _dayOfCreation ? DayOf(_needs->Clock.GetCurrentUtcDateTime()) - *_dayOfCreation : -1;
}

void AnalyticsSessionManagerV2::OnNewPlayer(const engine::PlayerDTO& player) {
  _dayOfCreation = DayOf(player.CreationDateTime);
}

void AnalyticsSessionManagerV2::WatchInput() {
  const DateTime now = Application::Loop().UtcNow();
  if (platform::TheInput().AnythingWentDown()) _lastClickTime = now;
  // Without input since the start or the last pause change, idleness is not judged.
  if (!_lastClickTime) return;
  const bool isIdle = now - *_lastClickTime > IdleTime;
  // Acts only when the state changes, not in every idle frame. With the last input at 12:00, the
  // session still runs at exactly 12:10 and ends in the first frame after that.
  if (std::exchange(_isIdle, isIdle) != isIdle) isIdle ? EndSession() : StartSession();
}

void AnalyticsSessionManagerV2::OnPauseChanged(bool isPaused) {
  _isIdle = false;
  // Forgets old input, so that time spent in the background isn't taken for idleness.
  _lastClickTime.reset();
  isPaused ? EndSession() : StartSession();
}

void AnalyticsSessionManagerV2::StartSession() {
  // Set before the event, so that listeners see a duration that starts at zero.
  _lastUnPauseTime = Application::Loop().UtcNow();
  if (AnalyticsController::Published()) SessionStarted.SafeInvoke();
}

void AnalyticsSessionManagerV2::EndSession() {
  if (!AnalyticsController::Published()) return;
  // Listeners must run before the counters and the id are reset, because they still belong to the
  // ending session.
  SessionEnding.SafeInvoke(_totalSessionSpins, _totalTournamentSessionSpins);
  _totalSessionSpins = _totalTournamentSessionSpins = 0;
  _sessionId.reset();
}

}  // namespace client
