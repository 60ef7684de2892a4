// Adapters that pass our events on to three outside services.
#pragma once

#include "client/analytics/analytics_controller.h"

namespace platform {
class IAttribution;
class IGameAnalytics;
class IGeneralAnalytics;
}  // namespace platform

namespace client {

// Sends all values as text. Of the purchase events it sends only completed purchases, with the names that the service
// expects.
class AppsflyerAnalyticsProvider final : public AnalyticsProvider {
 public:
  struct Needs {
    const UserCardAnalyticContext& UserCard;
    platform::IAttribution& Service;
  };
  explicit AppsflyerAnalyticsProvider(const Needs& needs) : AnalyticsProvider(needs.UserCard), _needs(needs) {}

  void Init() override { SetInitialized(); }
  platform::Task<bool> SendEvent(const IAnalyticsEventV2& analyticsEvent) override;

 private:
  void SetAnalyticProperties(UserCardInfoType, const std::string&) override {}

  const Needs _needs;
};

// Sends every event as a custom event. If the service has a special call for this kind of event, makes that call first.
class DevToDevAnalyticsProvider final : public AnalyticsProvider {
 public:
  struct Needs {
    const UserCardAnalyticContext& UserCard;
    platform::IGameAnalytics& Service;
  };

  static constexpr std::size_t MaxKeysToSend = 20;
  // If there are more than MaxKeysToSend, drops the least important ones.
  static AnalyticsParameters WithFewerKeys(AnalyticsParameters parameters);

  explicit DevToDevAnalyticsProvider(const Needs& needs) : AnalyticsProvider(needs.UserCard), _needs(needs) {}

  void Init() override;
  platform::Task<bool> SendEvent(const IAnalyticsEventV2& analyticsEvent) override;

 private:
  void SetAnalyticProperties(UserCardInfoType type, const std::string& data) override;
  void SendDedicatedCall(const IAnalyticsEventV2& event);
  void SendWorldFailed(const IAnalyticsEventV2& event);
  void SendStageCleared(const IAnalyticsEventV2& event);

  const Needs _needs;
};

// The service starts together with crash reporting. Events wait until then.
class FirebaseAnalyticsProvider final : public AnalyticsProvider {
 public:
  struct Needs {
    const UserCardAnalyticContext& UserCard;
    platform::IGeneralAnalytics& Service;
  };
  explicit FirebaseAnalyticsProvider(const Needs& needs) : AnalyticsProvider(needs.UserCard), _needs(needs) {}

  void Init() override { InitWhenReady().Forget(); }
  platform::Task<bool> SendEvent(const IAnalyticsEventV2& analyticsEvent) override;

 private:
  void SetAnalyticProperties(UserCardInfoType type, const std::string& data) override;
  platform::Task<> InitWhenReady();
  platform::Task<bool> SendWhenReady(std::string name, AnalyticsParameters parameters);

  const Needs _needs;
};

}  // namespace client
