// Events that the engine sends to analytics. By default they are dropped. The client registers its own provider.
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

  // Returns at once. There is no result that says whether the event arrived.
  template <std::derived_from<IAnalyticsEventV2> Event>
  void Send() {
    Deliver([] { return platform::Make<const Event>(); });
  }

  // `argument` is passed to the event's constructor. If it is a function, the function returns this argument, and is
  // called only if the event is needed.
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

  // For an event that exists already.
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
