// An analytics event is a plain struct with a Name() and, if it has parameters, Parameters(), which lists them in their
// order. The other headers of this folder are the catalogue of all events. Never change their names, not even misspelt
// ones, because reports outside of the game use them.
//
//   SendAnalytics(_analytics, ChestPurchasedAnalyticsEvent{.ChestType = "Oak", .GemCost = 80, .GemBalance = 200});
#pragma once

#include <optional>
#include <string>
#include <utility>

#include "engine/foundations/analytics.h"
#include "platform/core/function_ref.h"

namespace client {

using engine::AnalyticsParameters;
using engine::AnalyticsValue;
using engine::IAnalyticsEventV2;

// Puts "Name" first, unless the event already contains it at another place.
AnalyticsParameters WithEventName(std::string name, const AnalyticsParameters& parameters);

// Wraps a struct of the catalogue for sending. The constructor throws if the struct lacks a value that its parameters
// need.
template <class T>
class AnalyticsEvent final : public IAnalyticsEventV2 {
 public:
  explicit AnalyticsEvent(T args) : Args(std::move(args)) {
    if constexpr (requires { Args.Parameters(); }) _parameters = Args.Parameters();
  }

  std::string Name() const override { return Args.Name(); }
  AnalyticsParameters ToDictionary() const override { return WithEventName(Name(), _parameters); }

  const T Args;

 private:
  AnalyticsParameters _parameters;
};

template <class T>
void SendAnalytics(engine::IAnalyticsEventProvider& provider, T event) {
  provider.Send<AnalyticsEvent<T>>(std::move(event));
}

// Runs code that collects an event's values and sends it. If that throws, the exception is reported or only logged, and
// the caller goes on.
void SafeSendAnalytics(platform::FunctionRef<void()> sendAction, bool reportCrashlyticsOnError = true);

// An event together with the context in which it happened. If both have a value of the same name, that of the context
// is used.
class AnalyticsCompositeEvent : public IAnalyticsEventV2 {
 public:
  explicit AnalyticsCompositeEvent(platform::Ref<const IAnalyticsEventV2> innerEvent)
      : _innerEvent(std::move(innerEvent)) {}

  void Add(const std::string& key, AnalyticsValue value) { _enrichments.Set(key, std::move(value)); }
  void Add(const AnalyticsParameters& enrichments);

  std::string Name() const override { return _innerEvent->Name(); }
  AnalyticsParameters ToDictionary() const override;
  // Throws if neither the context nor the event has the key.
  AnalyticsValue GetParam(const std::string& key) const;
  const IAnalyticsEventV2& GetWrappedEvent() const { return *_innerEvent; }
  std::string ToString() const override;

 private:
  platform::Ref<const IAnalyticsEventV2> _innerEvent;
  AnalyticsParameters _enrichments;
};

// An event whose context includes the run.
class GameAnalyticsCompositeEvent final : public AnalyticsCompositeEvent {
 public:
  static constexpr const char* StageKey = "Stage";

  using AnalyticsCompositeEvent::AnalyticsCompositeEvent;
};

// Returns the inner event of an AnalyticsCompositeEvent, and any other event unchanged.
const IAnalyticsEventV2& StripCompositeEvent(const IAnalyticsEventV2& analyticsEvent);

// Absent if the event has another type.
template <class T>
platform::Ptr<const T> EventAs(const IAnalyticsEventV2& analyticsEvent) {
  const auto* const event = dynamic_cast<const AnalyticsEvent<T>*>(&StripCompositeEvent(analyticsEvent));
  return event ? &event->Args : nullptr;
}

// Ids are sent as text, because some services can't take a GUID.
inline std::string TextOrEmpty(std::optional<platform::Guid> id) { return id ? id->ToString() : std::string(); }

}  // namespace client
