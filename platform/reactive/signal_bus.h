// News that travels between screens which don't know each other. A signal is any object; its class is its channel.
// Delivery is at once, and nothing is kept for later subscribers.
#pragma once

#include <functional>
#include <map>
#include <typeindex>
#include <typeinfo>

#include "platform/reactive/subject.h"

namespace platform {

class SignalBus {
 public:
  // Says whether a signal of that class is dropped.
  using Filter = std::function<bool(const std::type_info&)>;

  // Always the same stream for one class.
  template <class T>
  Observable<T> GetStream() {
    return Observable<T>(ChannelOf(typeid(T)));
  }

  // A polymorphic signal goes to the stream of what it really is.
  template <class T>
  void Fire(const T& signal = T()) {
    if constexpr (std::is_polymorphic_v<T>) {
      Deliver(typeid(signal), dynamic_cast<const void*>(&signal));
    } else {
      Deliver(typeid(T), &signal);
    }
  }

  // There is one at a time: a new one replaces the old, whose handle then does nothing.
  Hold SetFilter(Filter drops);

  SignalBus() = default;
  SignalBus(const SignalBus&) = delete;
  ~SignalBus();

 private:
  struct HeldFilter : Object {
    Filter Drops;
  };

  Ref<detail::Broadcast> ChannelOf(const std::type_info& type);
  void Deliver(const std::type_info& type, const void* signal);

  std::map<std::type_index, Ref<detail::Broadcast>> _channels;
  Ref<HeldFilter> _filter;
};

}  // namespace platform
