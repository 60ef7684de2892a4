/*
 * Answers for crash reporting, general analytics and session recording by writing each call to the
 * journal. Calls with a result pass it through InNextFrame, so the caller has to await it, while
 * the others are finished when they return. The only state that changes here is the recording
 * flag, which StartRecording and StopRecording switch.
 */
#include "sandbox/services/simulated_diagnostics.h"

#include <fmt/format.h>

#include "platform/async/application.h"
#include "sandbox/services/simulated_analytics.h"

namespace sandbox {
namespace {

// Answers in the next frame, because a real service never answers inside the call.
template <class T>
platform::Task<T> InNextFrame(T answer) {
  // The answer is a parameter by value, so the coroutine keeps its own copy during the wait.
  co_await platform::Application::Loop().NextFrame();
  co_return answer;
}

}  // namespace

platform::Task<platform::DependencyStatus> SimulatedCrashReporting::CheckAndFixDependencies() {
  _journal.Write("CheckAndFixDependencies");
  // Status is copied at the call, so a change during the wait affects only the next check. This
  // method is no coroutine itself: the entry above is written even if nobody awaits the task.
  return InNextFrame(Status);
}

void SimulatedCrashReporting::SetCollectionEnabled(bool isEnabled) {
  _journal.Write("SetCollectionEnabled", {{"enabled", fmt::to_string(isEnabled)}});
}

platform::Task<std::string> SimulatedCrashReporting::GetInstallationToken(bool forceRefresh) {
  _journal.Write("GetInstallationToken", {{"forceRefresh", fmt::to_string(forceRefresh)}});
  // The type is named because the literal alone would make T a const char*, which doesn't fit the
  // returned task. A forced refresh gives the same token.
  return InNextFrame<std::string>("simulated-installation");
}

void SimulatedCrashReporting::Log(std::string_view line) { _journal.Write("Log", {{"line", line}}); }

void SimulatedCrashReporting::SetCustomKey(std::string_view key, std::string_view value) {
  _journal.Write("SetCustomKey", {{"key", key}, {"value", value}});
}

void SimulatedCrashReporting::RecordNonFatal(std::string_view error, std::string_view stackTrace) {
  _journal.Write("RecordNonFatal", {{"error", error}, {"stackTrace", stackTrace}});
}

platform::Task<std::string> SimulatedGeneralAnalytics::GetAppInstanceId() {
  _journal.Write("GetAppInstanceId");
  return InNextFrame<std::string>("simulated-app-instance");
}

void SimulatedGeneralAnalytics::SetUserProperty(std::string_view name, std::string_view value) {
  _journal.Write("SetUserProperty", {{"name", name}, {"value", value}});
}

void SimulatedGeneralAnalytics::LogEvent(std::string_view name, const platform::TypedParameters& parameters) {
  _journal.Write("LogEvent", {{"name", name}, {"parameters", DescribeParameters(parameters)}});
}

// The timeout is only noted; no session ends because of it.
void SimulatedGeneralAnalytics::SetSessionTimeout(float seconds) {
  _journal.Write("SetSessionTimeout", {{"seconds", fmt::to_string(seconds)}});
}

// Of the whole setup, only the frame rate reaches the journal.
void SimulatedSessionRecording::SetUp(const platform::RecordingSetup& setup) {
  _journal.Write("SetUpRecording", {{"framesPerSecond", fmt::to_string(setup.FramesPerSecond)}});
}

void SimulatedSessionRecording::StartRecording() {
  _journal.Write("StartRecording");
  // A second start writes another entry but leaves the flag as it is, so one stop is enough to end
  // it.
  _isRecording = true;
}

void SimulatedSessionRecording::StopRecording() {
  _journal.Write("StopRecording");
  _isRecording = false;
}

void SimulatedSessionRecording::TrackCustomEvent(std::string_view name, std::string_view properties) {
  _journal.Write("TrackCustomEvent", {{"name", name}, {"properties", properties}});
}

void SimulatedSessionRecording::SetUserIdentifier(std::string_view identifier, std::string_view properties) {
  _journal.Write("SetUserIdentifier", {{"identifier", identifier}, {"properties", properties}});
}

}  // namespace sandbox
