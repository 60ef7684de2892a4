/*
 * Builds the parameter lists of events and guards the code that sends them. A composite event
 * leaves its inner event unchanged and lays the context over a copy of its parameters at each
 * request, so a later Add shows up in the next ToDictionary. StripCompositeEvent takes the wrapper
 * off for code that needs the concrete type.
 */
#include "client/analytics/events/analytics_event.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <vector>

#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/log.h"
#include "platform/core/type_name.h"

namespace client {

AnalyticsParameters WithEventName(std::string name, const AnalyticsParameters& parameters) {
  // An event that lists its own "Name", as AdShownAnalyticsEvent does at the end, keeps both its
  // order and its value.
  if (parameters.Contains("Name")) return parameters;
  AnalyticsParameters named{{"Name", std::move(name)}};
  for (const auto& [key, value] : parameters) named.Set(key, value);
  return named;
}

void SafeSendAnalytics(platform::FunctionRef<void()> sendAction, bool reportCrashlyticsOnError) {
  try {
    sendAction();
  } catch (const std::exception& error) {
    reportCrashlyticsOnError ? CrashlyticsBridge::LogException(error) : platform::Log::Exception(error);
  }
}

void AnalyticsCompositeEvent::Add(const AnalyticsParameters& enrichments) {
  for (const auto& [key, value] : enrichments) Add(key, value);
}

AnalyticsParameters AnalyticsCompositeEvent::ToDictionary() const {
  AnalyticsParameters parameters = _innerEvent->ToDictionary();
  // The context must be set last to win: Stage 3 from the event and Stage 5 from the context give
  // 5.
  for (const auto& [key, value] : _enrichments) parameters.Set(key, value);
  return parameters;
}

AnalyticsValue AnalyticsCompositeEvent::GetParam(const std::string& key) const {
  // Looking here first gives the same precedence as ToDictionary, without merging the two lists.
  if (const AnalyticsValue* const enrichment = _enrichments.Find(key)) return *enrichment;
  return _innerEvent->ToDictionary().At(key);
}

std::string AnalyticsCompositeEvent::ToString() const {
  std::vector<std::string> entries;
  for (const auto& [key, value] : ToDictionary()) entries.push_back(fmt::format("{0}: {1}", key, value.ToString()));
  // typeid on this reference gives the concrete type of the event, not the interface.
  const IAnalyticsEventV2& inner = *_innerEvent;
  return fmt::format("{}:{} {}", Name(), platform::ShortTypeName(typeid(inner)), fmt::join(entries, ", "));
}

const IAnalyticsEventV2& StripCompositeEvent(const IAnalyticsEventV2& analyticsEvent) {
  // Only one layer is removed, so EventAs doesn't recognise an event that is wrapped twice.
  const auto* const composite = dynamic_cast<const AnalyticsCompositeEvent*>(&analyticsEvent);
  return composite ? composite->GetWrappedEvent() : analyticsEvent;
}

}  // namespace client
