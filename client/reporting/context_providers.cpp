#include "client/reporting/context_providers.h"

#include "client/analytics/analytics_data.h"
#include "client/analytics/session.h"
#include "client/infra/connectivity/has_internet_cached.h"
#include "client/integration/mirrors/game_data.h"
#include "engine/model/enumerations/run_types.h"

namespace client {

namespace {

template <class Composite>
AnalyticsEventProviderV2::EnrichedEvent Enrich(platform::Ref<const IAnalyticsEventV2> event,
                                               AnalyticsParameters context) {
  const auto composite = platform::Make<Composite>(std::move(event));
  composite->Add(context);
  return {composite, std::move(context)};
}

}  // namespace

void PreloaderAnalyticsEventProvider::Inject(InferredEventsManager& inferredEventsManager,
                                             AnalyticsDataManagerV2& analyticsDataManager,
                                             HasInternetCached& hasInternetCached,
                                             IAnalyticsSessionManagerV2& analyticsSessionManager) {
  AnalyticsEventProviderV2::Inject(inferredEventsManager);
  _analyticsDataManager = analyticsDataManager;
  _hasInternetCached = hasInternetCached;
  _analyticsSessionManager = analyticsSessionManager;
}

AnalyticsParameters PreloaderAnalyticsEventProvider::Context() const {
  AnalyticsDataManagerV2& data = *_analyticsDataManager;
  return {{"SessionNumber", data.Saved().SessionNumber},
          {"GameNumber", data.Saved().GameNumber},
          {"PlayerId", data.PlayerId()},
          {"PlayerIdAsLong", data.PlayerIdAsLong()},
          {"LastRequestId", data.LastRequestId()},
          {"LastRequestIdAsLong", data.LastRequestIdAsLong()},
          {"HasInternet", _hasInternetCached->HasInternetConnection().Value()},
          {"SessionId", _analyticsSessionManager->SessionId()}};
}

auto PreloaderAnalyticsEventProvider::OverrideEvent(platform::Ref<const IAnalyticsEventV2> event) -> EnrichedEvent {
  return Enrich<AnalyticsCompositeEvent>(std::move(event), Context());
}

void GameAnalyticsEventProvider::Inject(InferredEventsManager& inferredEventsManager,
                                        PreloaderAnalyticsEventProvider& previousAnalyticsProvider,
                                        GameDataController& gameData) {
  AnalyticsEventProviderV2::Inject(inferredEventsManager);
  _previousAnalyticsProvider = previousAnalyticsProvider;
  _gameData = gameData;
}

auto GameAnalyticsEventProvider::OverrideEvent(platform::Ref<const IAnalyticsEventV2> event) -> EnrichedEvent {
  AnalyticsParameters context = _previousAnalyticsProvider->Context();
  context.Set("WorldName", _gameData->WorldName());
  context.Set("WorldIndex", _gameData->WorldIndex().value_or(-1));
  context.Set(GameAnalyticsCompositeEvent::StageKey, _gameData->StagesCompleted());
  context.Set("Hero", _gameData->CurrentHero());
  context.Set("HeroIndex", static_cast<std::int32_t>(_gameData->CurrentHero()));
  return Enrich<GameAnalyticsCompositeEvent>(std::move(event), std::move(context));
}

}  // namespace client
