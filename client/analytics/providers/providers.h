// The adapters between our events and the calls of three outside services.
#pragma once

#include "client/analytics/analytics_controller.h"

namespace platform {
class IAttribution;
class IGameAnalytics;
class IGeneralAnalytics;
}  // namespace platform

namespace client {

// Every value as a text. Of purchases it hears only the completed ones, in the service's own words.
class AppsflyerAnalyticsProvider final : public AnalyticsProvider {
 public:
  AppsflyerAnalyticsProvider(const UserCardAnalyticContext& userCard, platform::IAttribution& service)
      : AnalyticsProvider(userCard), _service(service) {}

  void Init() override { SetInitialized(); }
  platform::Task<bool> SendEvent(const IAnalyticsEventV2& analyticsEvent) override;

 private:
  void SetAnalyticProperties(UserCardInfoType, const std::string&) override {}

  platform::IAttribution& _service;
};

// Every event as a custom one, after the call that the service has for its kind, if it has one.
class DevToDevAnalyticsProvider final : public AnalyticsProvider {
 public:
  static constexpr std::size_t MaxKeysToSend = 20;
  // Without those that are missed least, if there are more.
  static AnalyticsParameters WithFewerKeys(AnalyticsParameters parameters);

  DevToDevAnalyticsProvider(const UserCardAnalyticContext& userCard, platform::IGameAnalytics& service)
      : AnalyticsProvider(userCard), _service(service) {}

  void Init() override;
  platform::Task<bool> SendEvent(const IAnalyticsEventV2& analyticsEvent) override;

 private:
  void SetAnalyticProperties(UserCardInfoType type, const std::string& data) override;
  void SendDedicatedCall(const IAnalyticsEventV2& event);
  void SendWorldFailed(const IAnalyticsEventV2& event);
  void SendStageCleared(const IAnalyticsEventV2& event);

  platform::IGameAnalytics& _service;
};

// Its service starts together with crash reporting; events wait for that.
class FirebaseAnalyticsProvider final : public AnalyticsProvider {
 public:
  FirebaseAnalyticsProvider(const UserCardAnalyticContext& userCard, platform::IGeneralAnalytics& service)
      : AnalyticsProvider(userCard), _service(service) {}

  void Init() override { InitWhenReady().Forget(); }
  platform::Task<bool> SendEvent(const IAnalyticsEventV2& analyticsEvent) override;

 private:
  void SetAnalyticProperties(UserCardInfoType type, const std::string& data) override;
  platform::Task<> InitWhenReady();
  platform::Task<bool> SendWhenReady(std::string name, AnalyticsParameters parameters);

  platform::IGeneralAnalytics& _service;
};

}  // namespace client
