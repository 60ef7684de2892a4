#include "client/liveops/analytics_provider.h"

#include <algorithm>

#include "client/analytics/events/player.h"
#include "client/analytics/events/purchases.h"
#include "client/analytics/events/run.h"
#include "client/analytics/events/sessions.h"
#include "client/analytics/providers/providers.h"
#include "client/analytics/providers/typed_parameters.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/log.h"

namespace client {
namespace {

std::int64_t NumberIn(const GameAnalyticsCompositeEvent& event, const std::string& key) {
  const AnalyticsValue value = event.GetParam(key);
  if (const auto* const enumerator = value.As<AnalyticsValue::Enumerator>()) return enumerator->Number;
  if (const auto* const number = value.As<std::int64_t>()) return *number;
  throw platform::Exception("The " + key + " of an event is no number");
}

platform::TypedParameters BuildCustomParams(const IAnalyticsEventV2& event) {
  const AnalyticsParameters parameters = DevToDevAnalyticsProvider::WithFewerKeys(event.ToDictionary());
  platform::TypedParameters typed = ForGameAnalytics(parameters);
  // Live operations also take what game analytics refuse: GUIDs and long lists.
  for (const auto& [name, value] : parameters) {
    const bool isMissing = std::ranges::find(typed, name, &platform::TypedParameters::value_type::first) == typed.end();
    if (isMissing && !value.IsAbsent()) typed.emplace_back(name, value.ToString());
  }
  if (const auto* const inRun = dynamic_cast<const GameAnalyticsCompositeEvent*>(&event)) {
    typed.emplace_back(KinoaAnalyticsProvider::CurrentGameHeroIndexKinoaKey, NumberIn(*inRun, "Hero"));
    typed.emplace_back(KinoaAnalyticsProvider::CurrentGameStageIndexKinoaKey, NumberIn(*inRun, inRun->StageKey));
  }
  return typed;
}

}  // namespace

platform::Task<bool> KinoaAnalyticsProvider::SendEvent(const IAnalyticsEventV2& analyticsEvent) {
  // Reads the event before the first co_await, because it is only valid until then.
  const std::string name = analyticsEvent.Name();
  try {
    std::vector<platform::LiveOpsEvent> events = Translate(analyticsEvent);
    if (events.empty()) co_return true;
    const platform::TypedParameters parameters = BuildCustomParams(analyticsEvent);
    co_await _needs.PlayerState.WhenThereIsAState();
    for (platform::LiveOpsEvent& event : events) {
      event.Parameters = parameters;
      _needs.LiveOps.SendEvent(event, _needs.PlayerState.State());
    }
    co_return true;
  } catch (const platform::CancelledException&) {
    // The game has ended before the engine's first answer.
  } catch (const std::exception& error) {
    platform::Log::Exception(error);
    platform::Log::Error("Unable to send " + name);
  }
  co_return false;
}

std::vector<platform::LiveOpsEvent> KinoaAnalyticsProvider::Translate(const IAnalyticsEventV2& event) const {
  using enum platform::LiveOpsEvent::Kind;
  if (EventAs<NewSessionStart>(event) || EventAs<InterstitialAdsAnalyticsEvent>(event)) return {};
  if (EventAs<PlayerLevelUpAnalyticsEvent>(event)) return {{LevelUp}, {Custom, event.Name()}};
  if (EventAs<EntityPickAnalyticsEvent>(event)) return {{Progression}};
  if (EventAs<SessionEnd>(event)) return {{InAppClose}};
  const auto purchase = EventAs<InAppPurchaseAnalyticsEvent>(event);
  if (!purchase) return {{Custom, event.Name()}};

  if (!_needs.LiveOps.SupportsCurrency(purchase->Currency))
    CrashlyticsBridge::LogException("Kinoe, cant convert Currency \"" + purchase->Currency + "\" is not supported.");
  return {{.Is = Payment, .Payment = {{purchase->Package, purchase->Value, purchase->Currency}}}};
}

}  // namespace client
