// An analytics event is a plain struct with a Name() and, if it has any, its Parameters() in their order. The other
// headers of this folder are the catalogue. Reports outside the game are built on its names, misspelt ones included.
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

// "Name" comes first, unless the event has placed it itself.
AnalyticsParameters WithEventName(std::string name, const AnalyticsParameters& parameters);

// A struct of the catalogue as it travels. Making it throws if the struct lacks what its parameters need.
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

// For gathering an event's values and sending it: what that throws is reported, or only logged, and spoils nothing.
void SafeSendAnalytics(platform::FunctionRef<void()> sendAction, bool reportCrashlyticsOnError = true);

// An event with the context in which it happened. A value of the context replaces the event's own of the same name.
class AnalyticsCompositeEvent : public IAnalyticsEventV2 {
 public:
  explicit AnalyticsCompositeEvent(platform::Ref<const IAnalyticsEventV2> innerEvent)
      : _innerEvent(std::move(innerEvent)) {}

  void Add(const std::string& key, AnalyticsValue value) { _enrichments.Set(key, std::move(value)); }
  void Add(const AnalyticsParameters& enrichments);

  std::string Name() const override { return _innerEvent->Name(); }
  AnalyticsParameters ToDictionary() const override;
  // Throws for a key that neither the context nor the event has.
  AnalyticsValue GetParam(const std::string& key) const;
  const IAnalyticsEventV2& GetWrappedEvent() const { return *_innerEvent; }
  std::string ToString() const override;

 private:
  platform::Ref<const IAnalyticsEventV2> _innerEvent;
  AnalyticsParameters _enrichments;
};

// One whose context includes the run.
class GameAnalyticsCompositeEvent final : public AnalyticsCompositeEvent {
 public:
  static constexpr const char* StageKey = "Stage";

  using AnalyticsCompositeEvent::AnalyticsCompositeEvent;
};

// Takes off one wrapper, if there is one.
const IAnalyticsEventV2& StripCompositeEvent(const IAnalyticsEventV2& analyticsEvent);

// Absent for an event of another kind.
template <class T>
platform::Ptr<const T> EventAs(const IAnalyticsEventV2& analyticsEvent) {
  const auto* const event = dynamic_cast<const AnalyticsEvent<T>*>(&StripCompositeEvent(analyticsEvent));
  return event ? &event->Args : nullptr;
}

// Ids are sent as texts, since not every service takes a GUID.
inline std::string TextOrEmpty(std::optional<platform::Guid> id) { return id ? id->ToString() : std::string(); }

}  // namespace client
