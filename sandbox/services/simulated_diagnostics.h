// Simulated services for crash reports and general analytics. Nothing is sent: all calls are written to a journal.
#pragma once

#include "platform/services/crash_reporting.h"
#include "platform/services/general_analytics.h"
#include "platform/services/session_recording.h"
#include "sandbox/services/journal.h"

namespace sandbox {

// Apart from Status, this class has no state: switching collection off doesn't stop later logs and
// errors from reaching the journal.
class SimulatedCrashReporting : public platform::ICrashReporting {
 public:
  explicit SimulatedCrashReporting(Journal& journal) : _journal(journal) {}

  // Public, so that a test can choose what CheckAndFixDependencies answers. The check itself never
  // changes it, so a bad status stays until someone sets another.
  platform::DependencyStatus Status = platform::DependencyStatus::Available;

  platform::Task<platform::DependencyStatus> CheckAndFixDependencies() override;
  void SetCollectionEnabled(bool isEnabled) override;
  platform::Task<std::string> GetInstallationToken(bool forceRefresh) override;
  void Log(std::string_view line) override;
  void SetCustomKey(std::string_view key, std::string_view value) override;
  void RecordNonFatal(std::string_view error, std::string_view stackTrace) override;

 private:
  Journal& _journal;
};

// Calls don't affect each other here: a user property or session timeout leaves later events
// unchanged.
class SimulatedGeneralAnalytics : public platform::IGeneralAnalytics {
 public:
  explicit SimulatedGeneralAnalytics(Journal& journal) : _journal(journal) {}

  platform::Task<std::string> GetAppInstanceId() override;
  void SetUserProperty(std::string_view name, std::string_view value) override;
  void LogEvent(std::string_view name, const platform::TypedParameters& parameters) override;
  void SetSessionTimeout(float seconds) override;

 private:
  Journal& _journal;
};

// Records nothing.
class SimulatedSessionRecording : public platform::ISessionRecording {
 public:
  // The journal is not owned and must outlive this object.
  explicit SimulatedSessionRecording(Journal& journal) : _journal(journal) {}

  // Not needed before StartRecording, which doesn't look at the setup.
  void SetUp(const platform::RecordingSetup& setup) override;
  void StartRecording() override;
  void StopRecording() override;
  // Tells which of StartRecording and StopRecording was called last, and is false before the first
  // start.
  bool IsRecording() const override { return _isRecording; }
  void TrackCustomEvent(std::string_view name, std::string_view properties) override;
  void SetUserIdentifier(std::string_view identifier, std::string_view properties) override;

 private:
  Journal& _journal;
  bool _isRecording = false;
};

}  // namespace sandbox
