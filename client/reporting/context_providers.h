// The providers through which events are sent. Each adds the context at the time of sending.
#pragma once

#include "client/analytics/event_provider.h"

namespace client {

class AnalyticsDataManagerV2;
class GameDataController;
class HasInternetCached;
class IAnalyticsSessionManagerV2;

// The application's provider. Adds the player, the session and the last request to the engine.
class PreloaderAnalyticsEventProvider final : public AnalyticsEventProviderV2 {
 public:
  // Injected after construction, because nearly all services send events.
  struct Needs : AnalyticsEventProviderV2::Needs {
    AnalyticsDataManagerV2& AnalyticsData;
    HasInternetCached& Internet;
    IAnalyticsSessionManagerV2& Session;
  };
  void Inject(const Needs& needs) {
    AnalyticsEventProviderV2::Inject(needs);
    _needs = needs;
  }

  AnalyticsParameters Context() const;
  EnrichedEvent OverrideEvent(platform::Ref<const IAnalyticsEventV2> event) override;

 private:
  platform::Late<Needs> _needs;
};

// The provider of a run. Adds the run's world, stage and hero to the context of the application's.
class GameAnalyticsEventProvider final : public AnalyticsEventProviderV2 {
 public:
  struct Needs : AnalyticsEventProviderV2::Needs {
    PreloaderAnalyticsEventProvider& Application;
    GameDataController& GameData;
  };
  void Inject(const Needs& needs) {
    AnalyticsEventProviderV2::Inject(needs);
    _needs = needs;
  }

  EnrichedEvent OverrideEvent(platform::Ref<const IAnalyticsEventV2> event) override;

 private:
  platform::Late<Needs> _needs;
};

}  // namespace client
