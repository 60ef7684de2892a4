/*
 * Feeds the session recording with analytics events, the player's card and errors from the log.
 * InitWhenReady delays the start until there are a player id and a running service; OnInitialized
 * then sends the card and begins to listen to the log. Events and errors are dropped while nothing
 * is being recorded. Calls to the service are wrapped, so that a failure there doesn't reach the
 * sender of an event.
 */
#include "client/reporting/recording/recording_provider.h"

#include "client/analytics/events/analytics_event.h"
#include "client/infra/identity/player_identity.h"
#include "client/reporting/recording/record_controller.h"
#include "platform/async/application.h"
#include "platform/core/description.h"
#include "platform/core/json.h"
#include "platform/reactive/await.h"
#include "platform/services/session_recording.h"

namespace client {

using platform::JsonLayout;
using platform::LogEntry;
using platform::LogType;

namespace {

constexpr std::size_t LongestStackTrace = 4000;

// Tries the stored types in turn, so that flags and numbers stay such in the JSON. An absent value
// becomes an empty one, and any remaining type is sent as text.
platform::Value AsJsonValue(const AnalyticsValue& value) {
  if (value.IsAbsent()) return {};
  if (const auto* const flag = value.As<bool>()) return *flag;
  if (const auto* const whole = value.As<std::int64_t>()) return *whole;
  if (const auto* const real = value.As<double>()) return *real;
  // Converts a float through text, so that 4.99 stays exactly 4.99.
  if (value.As<float>()) return std::stod(value.ToString());
  return value.ToString();
}

}  // namespace

platform::Task<> SmartLookAnalyticsProvider::InitWhenReady() {
  // The id comes first, because OnInitialized sends the card that identifies the player.
  co_await platform::Application::Loop().WaitUntil([this] { return !_needs.Identity.LastKnownPlayerId().empty(); });
  co_await platform::WhenTrue(_needs.Recorder.IsInitialized());
  SetInitialized();
}

void SmartLookAnalyticsProvider::OnInitialized() {
  // Subscribes for later changes; the direct call below sends what the card already contains.
  Disposables.Add(UserCard.UserCardProperties().ObserveAnyChange().Subscribe([this] { SetAllAnalyticProperties(); }));
  SetAllAnalyticProperties();
  const platform::Weak<SmartLookAnalyticsProvider> self = this;
  // The log may be written by any thread.
  _logListener.emplace([self, &loop = platform::Application::Loop()](const LogEntry& entry) {
    if (entry.Type != LogType::Error && entry.Type != LogType::Exception) return;
    if (loop.IsOnLoop()) return self->HandleLog(entry);
    // The entry is copied, because the reference may be invalid when the loop runs this. The
    // provider may be gone by then too, hence the check of the weak pointer.
    loop.Post([self, entry] {
      if (self) self->HandleLog(entry);
    });
  });
}

void SmartLookAnalyticsProvider::Dispose() {
  // Stops listening before the base class is disposed, so that no new log entry reaches a
  // half-disposed provider.
  _logListener.reset();
  AnalyticsProvider::Dispose();
}

void SmartLookAnalyticsProvider::SetAllAnalyticProperties() {
  const UserCardAnalyticContext::Properties& card = UserCard.UserCardProperties();
  // Nothing is sent until the card has a player id, since the service files the properties under
  // it.
  if (const std::string* const playerId = card.Find(UserCardInfoType::PlayerID))
    SafeSendAnalytics(
        [&] { _needs.Service.SetUserIdentifier(*playerId, WriteJson(card.Entries(), JsonLayout::Wire)); });
}

platform::Task<bool> SmartLookAnalyticsProvider::SendEvent(const IAnalyticsEventV2& analyticsEvent) {
  SafeSendAnalytics([&] {
    if (!_needs.Service.IsRecording()) return;
    platform::OrderedMap<std::string, platform::Value> properties;
    for (const auto& [name, value] : analyticsEvent.ToDictionary()) properties.Set(name, AsJsonValue(value));
    _needs.Service.TrackCustomEvent(analyticsEvent.Name(), WriteJson(properties, JsonLayout::Wire));
  });
  // The result is true even if nothing was recorded, so callers can't learn from it whether the
  // event was tracked.
  return platform::Task<bool>::FromResult(true);
}

void SmartLookAnalyticsProvider::HandleLog(const LogEntry& entry) {
  try {
    const std::string type = platform::ToString(entry.Type);
    if (_needs.Service.IsRecording())
      _needs.Service.TrackCustomEvent(type, StringifyException(type, entry.Text, entry.StackTrace));
  } catch (const std::exception&) {
    // Failures are ignored here, because reporting them would call this function again.
  }
}

std::string SmartLookAnalyticsProvider::StringifyException(const std::string& type, const std::string& message,
                                                           std::string stackTrace) {
  if (stackTrace.empty()) stackTrace = "No stack trace available.";
  // Cuts before the clean-up, so the limit applies to the raw text and the result may be shorter
  // than 4000 characters.
  stackTrace.resize(std::min(stackTrace.size(), LongestStackTrace));
  // Each line-break character becomes one space: "at A\r\nat B\n" turns into "at A  at B" once the
  // ends are trimmed.
  std::ranges::replace_if(stackTrace, [](char each) { return each == '\n' || each == '\r'; }, ' ');
  // If the text is all blanks, the search returns npos, and adding 1 wraps to 0, so everything is
  // erased.
  stackTrace.erase(stackTrace.find_last_not_of(" \t") + 1);
  stackTrace.erase(0, stackTrace.find_first_not_of(" \t"));
  const platform::OrderedMap<std::string, std::string> report = {
      {"type", type}, {"message", message}, {"stackTrace", stackTrace}};
  return WriteJson(report, JsonLayout::Wire);
}

}  // namespace client
