// Adds data to a recording: every analytics event and, when the player is known, the player's ids and the errors of the
// log.
#pragma once

#include <optional>

#include "client/analytics/analytics_controller.h"
#include "platform/core/log.h"

namespace platform {
class ISessionRecording;
}

namespace client {

class PlayerIdentity;
class SmartLookController;

class SmartLookAnalyticsProvider final : public AnalyticsProvider {
 public:
  struct Needs {
    const UserCardAnalyticContext& UserCard;
    platform::ISessionRecording& Service;
    SmartLookController& Recorder;
    PlayerIdentity& Identity;
  };
  explicit SmartLookAnalyticsProvider(const Needs& needs) : AnalyticsProvider(needs.UserCard), _needs(needs) {}

  void Init() override { InitWhenReady().Forget(); }
  void Dispose() override;
  platform::Task<bool> SendEvent(const IAnalyticsEventV2& analyticsEvent) override;

  // The result is JSON. The stack trace is shortened and put on one line.
  static std::string StringifyException(const std::string& type, const std::string& message, std::string stackTrace);

 private:
  platform::Task<> InitWhenReady();
  void OnInitialized() override;
  // Always sends all properties, because the service accepts only the whole card.
  void SetAnalyticProperties(UserCardInfoType, const std::string&) override { SetAllAnalyticProperties(); }
  void SetAllAnalyticProperties();
  void HandleLog(const platform::LogEntry& entry);

  const Needs _needs;
  std::optional<platform::LogListener> _logListener;
};

}  // namespace client
