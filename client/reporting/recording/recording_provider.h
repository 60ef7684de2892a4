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
  SmartLookAnalyticsProvider(const UserCardAnalyticContext& userCard, platform::ISessionRecording& service,
                             SmartLookController& recordController, PlayerIdentity& playerIdentity)
      : AnalyticsProvider(userCard),
        _service(service),
        _recordController(recordController),
        _playerIdentity(playerIdentity) {}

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

  platform::ISessionRecording& _service;
  SmartLookController& _recordController;
  PlayerIdentity& _playerIdentity;
  std::optional<platform::LogListener> _logListener;
};

}  // namespace client
