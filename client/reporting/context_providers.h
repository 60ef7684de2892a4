// The providers that senders are given. Each adds to an event the context in which it leaves.
#pragma once

#include "client/analytics/event_provider.h"

namespace client {

class AnalyticsDataManagerV2;
class GameDataController;
class HasInternetCached;
class IAnalyticsSessionManagerV2;

// The application's: the player, the session and the last request to the engine.
class PreloaderAnalyticsEventProvider final : public AnalyticsEventProviderV2 {
 public:
  // Not by constructor, since nearly everything sends events.
  void Inject(InferredEventsManager& inferredEventsManager, AnalyticsDataManagerV2& analyticsDataManager,
              HasInternetCached& hasInternetCached, IAnalyticsSessionManagerV2& analyticsSessionManager);

  AnalyticsParameters Context() const;
  EnrichedEvent OverrideEvent(platform::Ref<const IAnalyticsEventV2> event) override;

 private:
  platform::Ptr<AnalyticsDataManagerV2> _analyticsDataManager;
  platform::Ptr<HasInternetCached> _hasInternetCached;
  platform::Ptr<IAnalyticsSessionManagerV2> _analyticsSessionManager;
};

// A run's: the same, and then its world, stage and hero.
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
