// Analytics events about sessions, start-up and the account.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "client/analytics/events/analytics_event.h"
#include "client/contracts/screen_answers.h"
#include "client/utils/extensions/value_extensions.h"
#include "client/utils/logs/execution_time_logger.h"

namespace client {

// The first three of our own source files in the trace, each followed by a comma.
std::string SummariseStackTrace(std::string_view stackTrace);

struct NewSessionStart {
  std::string AppOpenId;
  std::string ABTestId;
  std::string DeviceId;
  std::string AppVersion;
  // The default is 0, not -1, so the creator of the event has to write -1 itself while the player
  // is unknown. Otherwise the session would be counted under day 0.
  std::int64_t RetentionDay = 0;  // -1 until the player is known
  std::int64_t GemBalance = 0;
  std::int64_t CoinBalance = 0;

  static std::string Name() { return "new_session_start"; }
  AnalyticsParameters Parameters() const {
    return {{"AppOpenId", AppOpenId},    {"ABTestId", ABTestId},         {"DeviceId", DeviceId},
            {"AppVersion", AppVersion},  {"RetentionDay", RetentionDay}, {"GemBalance", GemBalance},
            {"CoinBalance", CoinBalance}};
  }
};

// Sent as a number: MainMenu is 0, InGame 1, GameOver 2 and WorldCleared 3. Add new states at the
// end, because an insertion would shift the later numbers and change the meaning of older reports.
enum class SessionEndGameState : std::int32_t { MainMenu, InGame, GameOver, WorldCleared };

// The two counters are sent as given and never added up or subtracted here. A State left unset is
// reported as 0, which is MainMenu.
struct SessionEnd {
  SessionEndGameState State{};
  std::int64_t TotalSessionSpins = 0;
  std::int64_t TotalSessionTournamentSpins = 0;

  static std::string Name() { return "sessions_end"; }
  AnalyticsParameters Parameters() const {
    return {{"State", static_cast<std::int32_t>(State)},
            {"TotalSessionSpins", TotalSessionSpins},
            {"TotalSessionTournamentSpins", TotalSessionTournamentSpins}};
  }
};

// Also sent as a number, AnalyticsFinishInit as 0 and PreloaderLoaded as 1, so the order must stay
// as it is.
enum class FunnelType : std::int32_t { AnalyticsFinishInit, PreloaderLoaded };

struct PreloaderFunnel {
  FunnelType FunnelName{};

  static std::string Name() { return "preloader_funnel"; }
  // The key is "Funnel", not the field's name. Reports see that key, so it must not follow a
  // renaming of the field.
  AnalyticsParameters Parameters() const { return {{"Funnel", static_cast<std::int32_t>(FunnelName)}}; }
};

struct LoadingTimeLogAnalyticEvent {
  // Since a missing phase counts as 0, a 0 in a report can't tell a phase that wasn't measured
  // from one that took no measurable time.
  platform::OrderedMap<ExecutionTimeLogType, double> Seconds;  // missing phases count as 0

  static std::string Name() { return "loading_time_event"; }
  AnalyticsParameters Parameters() const;

  // Sends the times that have been measured so far. Never throws.
  static void SendAnalytics(engine::IAnalyticsEventProvider& analyticsEventProvider);
};

// Sends each id both as text and as a 64-bit hash, so that a report can be matched with data that
// holds either form.
struct CloudSaveLoadedAnalyticsEvent {
  std::string LocalPlayerId;  // may be empty or not a GUID
  platform::Guid CloudPlayerId;

  static std::string Name() { return "cloud_save_loaded"; }
  AnalyticsParameters Parameters() const {
    // The local id is parsed just for its hash. If it can't be parsed, the hash of a default Guid
    // is sent in its place, so the event isn't lost. A local id "abc" thus still appears as "abc"
    // in LocalPlayerId, which shows that the hash beside it identifies nobody.
    return {{"LocalPlayerId", LocalPlayerId},
            {"LocalPlayerIdAsLong", GetLongHashCode(platform::Guid::Parse(LocalPlayerId).value_or(platform::Guid()))},
            {"CloudPlayerId", CloudPlayerId.ToString()},
            {"CloudPlayerIdAsLong", GetLongHashCode(CloudPlayerId)}};
  }
};

struct LanguageChangedAnalyticEvent {
  std::string Language;

  static std::string Name() { return "language_set"; }
  AnalyticsParameters Parameters() const { return {{"Language", Language}}; }
};

// The summary is made each time the parameters are built, so the struct can keep the full trace
// for other uses. Message, in contrast, is sent at full length.
struct CrashReportSentAnalyticsEvent {
  platform::DateTime Time;
  std::int64_t PlayerIdAsLong = 0;
  std::string Message;
  std::string StackTrace;  // the full trace, of which only a summary is sent

  static std::string Name() { return "crash_report_sent"; }
  AnalyticsParameters Parameters() const {
    // Sent as a tick count and not through a date text, so the exact moment survives.
    return {{"Time", Time.Ticks()},
            {"PlayerIdAsLong", PlayerIdAsLong},
            {"Message", Message},
            {"StackTrace", SummariseStackTrace(StackTrace)}};
  }
};

// The same event reports both the start and the stop of a recording, told apart by the flag.
struct SmartLookRecordAnalyticEvent {
  bool IsRecording = false;

  static std::string Name() { return "smartlook_record_event"; }
  AnalyticsParameters Parameters() const { return {{"IsRecording", IsRecording}}; }
};

enum class LoginWindowSource : std::int32_t { PreloaderPopup, SettingsMenu, ObjectiveCenter };
// A new source must be added to this list too. Put it at the end of the enum to keep the existing
// numbers.
constexpr auto ValuesOf(LoginWindowSource) {
  using enum LoginWindowSource;
  return platform::Enumeration<PreloaderPopup, SettingsMenu, ObjectiveCenter>;
}

struct ExternalIdLoginWindowDisplayAnalyticsEvent {
  // Left unset, this is PreloaderPopup, the enumerator with the value 0, so each place that opens
  // the window has to name itself.
  LoginWindowSource OpenSourceName{};
  ExternalIdLoginWindowResponse PlayerChoiceName{};
  bool IsLoggedInToFacebook = false;

  static std::string Name() { return "login_window_display"; }
  AnalyticsParameters Parameters() const {
    return {{"OpenSourceName", OpenSourceName},
            {"PlayerChoiceName", PlayerChoiceName},
            {"IsLoggedInToFacebook", IsLoggedInToFacebook}};
  }
};

// Both values are plain text and not TutorialStateType, so the event can also carry a value that
// matches no state of the enum.
struct UserSkippedTutorialStateAnalyticsEvent {
  std::string LastKnownValue;
  std::string NewValue;

  static std::string Name() { return "user_skipped_tutorial_state"; }
  AnalyticsParameters Parameters() const { return {{"LastKnownValue", LastKnownValue}, {"NewValue", NewValue}}; }
};

}  // namespace client
