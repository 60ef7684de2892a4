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
  void Inject(InferredEventsManager& inferredEventsManager, AnalyticsDataManagerV2& analyticsDataManager,
              HasInternetCached& hasInternetCached, IAnalyticsSessionManagerV2& analyticsSessionManager);

  AnalyticsParameters Context() const;
  EnrichedEvent OverrideEvent(platform::Ref<const IAnalyticsEventV2> event) override;

 private:
  platform::Ptr<AnalyticsDataManagerV2> _analyticsDataManager;
  platform::Ptr<HasInternetCached> _hasInternetCached;
  platform::Ptr<IAnalyticsSessionManagerV2> _analyticsSessionManager;
};

// The provider of a run. Adds the run's world, stage and hero to the context of the application's.
class GameAnalyticsEventProvider final : public AnalyticsEventProviderV2 {
 public:
  void Inject(InferredEventsManager& inferredEventsManager, PreloaderAnalyticsEventProvider& previousAnalyticsProvider,
              GameDataController& gameData);

  EnrichedEvent OverrideEvent(platform::Ref<const IAnalyticsEventV2> event) override;

 private:
  platform::Ptr<PreloaderAnalyticsEventProvider> _previousAnalyticsProvider;
  platform::Ptr<GameDataController> _gameData;
};

}  // namespace client
