/*
 * Fills in the context parameters of an event at the moment it is sent. Both overrides collect a
 * parameter set and pass it to one helper, which wraps the event in a composite and returns that
 * composite together with the same set. The run's provider starts from the application's Context()
 * and adds to it, so a parameter added there reaches the events of a run too.
 */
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
  // The composite gets the context before it is moved into the result. In the other order it would
  // be given a set that was already moved from.
  composite->Add(context);
  return {composite, std::move(context)};
}

}  // namespace

AnalyticsParameters PreloaderAnalyticsEventProvider::Context() const {
  AnalyticsDataManagerV2& data = _needs->AnalyticsData;
  return {{"SessionNumber", data.Saved().SessionNumber},
          {"GameNumber", data.Saved().GameNumber},
          {"PlayerId", data.PlayerId()},
          {"PlayerIdAsLong", data.PlayerIdAsLong()},
          {"LastRequestId", data.LastRequestId()},
          {"LastRequestIdAsLong", data.LastRequestIdAsLong()},
          {"HasInternet", _needs->Internet.HasInternetConnection().Value()},
          {"SessionId", _needs->Session.SessionId()}};
}

auto PreloaderAnalyticsEventProvider::OverrideEvent(platform::Ref<const IAnalyticsEventV2> event) -> EnrichedEvent {
  return Enrich<AnalyticsCompositeEvent>(std::move(event), Context());
}

auto GameAnalyticsEventProvider::OverrideEvent(platform::Ref<const IAnalyticsEventV2> event) -> EnrichedEvent {
  AnalyticsParameters context = _needs->Application.Context();
  context.Set("WorldName", _needs->GameData.WorldName());
  // Without a world index -1 is sent, so the parameter is still present.
  context.Set("WorldIndex", _needs->GameData.WorldIndex().value_or(-1));
  context.Set(GameAnalyticsCompositeEvent::StageKey, _needs->GameData.StagesCompleted());
  context.Set("Hero", _needs->GameData.CurrentHero());
  context.Set("HeroIndex", static_cast<std::int32_t>(_needs->GameData.CurrentHero()));
  return Enrich<GameAnalyticsCompositeEvent>(std::move(event), std::move(context));
}

}  // namespace client
