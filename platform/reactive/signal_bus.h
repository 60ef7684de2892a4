// Sends signals between screens that don't know each other. A signal is an object of any class, and each class has its
// own stream. Signals are delivered at once. Later subscribers don't receive them.
#pragma once

#include <functional>
#include <map>
#include <typeindex>
#include <typeinfo>

#include "platform/reactive/subject.h"

namespace platform {

class SignalBus {
 public:
  // Returns true if signals of this class must be dropped.
  using Filter = std::function<bool(const std::type_info&)>;

  // Returns the same stream for each call with the same class.
  template <class T>
  Observable<T> GetStream() {
    return Observable<T>(ChannelOf(typeid(T)));
  }

  // A polymorphic signal is sent to the stream of its actual class.
  template <class T>
  void Fire(const T& signal = T()) {
    if constexpr (std::is_polymorphic_v<T>) {
      Deliver(typeid(signal), dynamic_cast<const void*>(&signal));
    } else {
      Deliver(typeid(T), &signal);
    }
  }

  // There is only one filter at a time. A new one replaces the old one, whose handle then has no effect.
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
