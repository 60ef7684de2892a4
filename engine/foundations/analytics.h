// What the engine tells analytics. The client puts its own provider in place of the default, which drops every event.
#pragma once

#include <concepts>
#include <string>
#include <type_traits>
#include <utility>

#include "engine/foundations/analytics_value.h"
#include "platform/core/function_ref.h"
#include "platform/core/ref.h"

namespace engine {

class IAnalyticsEventV2 : public platform::Object {
 public:
  virtual std::string Name() const = 0;
  // The event's parameters.
  virtual AnalyticsParameters ToDictionary() const = 0;
};

class IAnalyticsEventProvider {
 public:
  virtual ~IAnalyticsEventProvider() = default;

  // Returns at once; nobody hears whether an event arrived.
  template <std::derived_from<IAnalyticsEventV2> Event>
  void Send() {
    Deliver([] { return platform::Make<const Event>(); });
  }

  // `argument` is what the event is made from, or a function that returns it. The function is called only if somebody
  // wants the event.
  template <std::derived_from<IAnalyticsEventV2> Event, class Argument>
  void Send(Argument&& argument) {
    Deliver([&] {
      if constexpr (std::is_invocable_v<Argument>) {
        return platform::Make<const Event>(argument());
      } else {
        return platform::Make<const Event>(std::forward<Argument>(argument));
      }
    });
  }

  // For an event that is made already.
  void Send(const platform::Ref<const IAnalyticsEventV2>& event) {
    Deliver([&event] { return event; });
  }

 protected:
  using MakeEvent = platform::FunctionRef<platform::Ref<const IAnalyticsEventV2>()>;

  virtual void Deliver(MakeEvent makeEvent) = 0;
};

class EmptyAnalyticsEventProvider final : public IAnalyticsEventProvider {
  void Deliver(MakeEvent) override {}
};

}  // namespace engine
