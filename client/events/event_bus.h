// Small pieces of news that anybody may raise without knowing who reacts. An event is a plain value; its exact type is
// its channel. Raising calls the callbacks, newest first, then the receivers; what one of them throws is logged and
// never reaches the raiser. The bus owns none of its listeners. Main loop only.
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

// Leaves its channels at the latest when it is freed.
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

// A class derives from this once for each type that it wants.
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
  // Receivers are called in the order of their registration, but a new one takes the place that was left last. Both
  // calls may be repeated, and act at once also during a raise, which goes on by position.
  static void Register(IEventReceiverBase& target);
  static void Unregister(IEventReceiverBase& target);

  // For a component, which leaves when it is destroyed.
  template <std::derived_from<IEventReceiverBase> T>
  static void RegisterAndTrackForDestroy(T& target) {
    Register(target);
    target.UntilDestroyed().Add(platform::Subscription([&target] { Unregister(target); }));
  }

  // A callback added during a raise is left out of it, and so is one that has ended meanwhile.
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

  // Forgets all receivers of one type, but no callback.
  template <BusEvent T>
  static void Clear() {
    Clear(typeid(T));
  }
  // Goes through its receivers by position, as a raise does.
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
