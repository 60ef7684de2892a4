// Sends events to listeners that the sender doesn't know. An event is a plain struct. Listeners get only events of
// exactly their type. Raise calls the callbacks first, from the newest to the oldest, and then the receivers. If one of
// them throws, that is logged, and Raise goes on. The bus doesn't own its listeners. Only for the main loop.
//
// New code uses the SignalBus: client/events/signals.h.
//
//   class FreeChests : public Component, public IEventReceiver<ChestPurchasedEvent> { … };
//   EventBus::RegisterAndTrackForDestroy(*this);
//   EventBus::Raise(LobbySceneLoaded{});
#pragma once

#include <concepts>
#include <functional>
#include <source_location>
#include <typeinfo>
#include <vector>

#include "platform/reactive/subscription.h"

namespace client {

struct IEventBusEvent {};

template <class T>
concept BusEvent = std::derived_from<T, IEventBusEvent>;

// Unregisters itself when it is destroyed.
class IEventReceiverBase {
 public:
  IEventReceiverBase(const IEventReceiverBase&) = delete;
  IEventReceiverBase& operator=(const IEventReceiverBase&) = delete;
  virtual ~IEventReceiverBase();

 protected:
  using Deliver = void (*)(IEventReceiverBase&, const IEventBusEvent&);

  IEventReceiverBase() = default;
  void Hear(const std::type_info& event, Deliver deliver) { _heard.push_back({&event, deliver}); }

 private:
  friend class EventBus;

  struct Heard {
    const std::type_info* Event;
    Deliver Call;
  };

  std::vector<Heard> _heard;
  bool _isRegistered = false;
};

// A receiver derives from this class once for each type of event that it wants.
template <BusEvent T>
class IEventReceiver : public virtual IEventReceiverBase {
 public:
  virtual void OnEventReceived(const T& event) = 0;

 protected:
  IEventReceiver() {
    Hear(typeid(T), [](IEventReceiverBase& self, const IEventBusEvent& event) {
      dynamic_cast<IEventReceiver&>(self).OnEventReceived(static_cast<const T&>(event));
    });
  }
};

class EventBus {
 public:
  // Receivers are called in the order of their registration, but a new one fills the gap of the one that was removed
  // last. Both functions may be called repeatedly. They take effect at once, even while an event is being raised.
  static void Register(IEventReceiverBase& target);
  static void Unregister(IEventReceiverBase& target);

  // For components: also unregisters the receiver when the component is destroyed.
  template <std::derived_from<IEventReceiverBase> T>
  static void RegisterAndTrackForDestroy(T& target) {
    Register(target);
    target.UntilDestroyed().Add(platform::Subscription([&target] { Unregister(target); }));
  }

  // A callback that is added while an event is being raised doesn't get that event. Neither does one that is removed
  // before its turn.
  template <BusEvent T>
  static platform::Subscription Subscribe(std::function<void(const T&)> callback,
                                          std::source_location where = std::source_location::current()) {
    return Subscribe(
        typeid(T), [call = std::move(callback)](const IEventBusEvent& event) { call(static_cast<const T&>(event)); },
        where);
  }

  template <BusEvent T>
  static void Raise(const T& event) {
    Raise(typeid(T), event);
  }

  // Removes all receivers of this type of event, but keeps the callbacks.
  template <BusEvent T>
  static void Clear() {
    Clear(typeid(T));
  }
  // Calls `visit` for each receiver, in the order in which Raise calls them.
  template <BusEvent T>
  static void IterateOnBuffer(const std::function<void(IEventReceiver<T>&)>& visit) {
    IterateOnBuffer(typeid(T), [&visit](IEventReceiverBase& one) { visit(dynamic_cast<IEventReceiver<T>&>(one)); });
  }

 private:
  static platform::Subscription Subscribe(const std::type_info& type,
                                          std::function<void(const IEventBusEvent&)> callback,
                                          std::source_location where);
  static void Raise(const std::type_info& type, const IEventBusEvent& event);
  static void Clear(const std::type_info& type);
  static void IterateOnBuffer(const std::type_info& type, const std::function<void(IEventReceiverBase&)>& visit);
};

}  // namespace client
