/*
 * Keeps one channel for each type of event, with the callbacks and receivers that listen to it.
 * Registering puts a receiver into the channel of each event it hears, and raising an event looks
 * up its channel, calls the callbacks and then walks the list of receivers. Listeners may
 * register, unregister or destroy themselves during a call, so the loops hold nothing that such a
 * change would invalidate.
 */
#include "client/events/event_bus.h"

#include <fmt/core.h>

#include <algorithm>
#include <map>
#include <typeindex>

#include "platform/async/lifetime.h"
#include "platform/core/exception.h"
#include "platform/core/log.h"
#include "platform/core/ordered_map.h"
#include "platform/core/per_application.h"
#include "platform/core/type_name.h"
#include "platform/reactive/event.h"

namespace client {
namespace {

struct Channel {
  // Must run after each change to Receivers, since the calls go through InOrder alone.
  void ListReceivers() { InOrder.assign(Receivers.begin(), Receivers.end()); }

  platform::Event<const IEventBusEvent&> Callbacks;
  platform::OrderedSet<IEventReceiverBase*> Receivers;
  std::vector<IEventReceiverBase*> InOrder;  // without the gaps of the set
};

// A map, because a channel must keep its address when one of its listeners adds other channels.
struct Channels : std::map<std::type_index, Channel> {};

// Creates an empty channel on first use, so raising an event without listeners is harmless.
Channel& ChannelOf(const std::type_info& type) { return platform::PerApplication<Channels>()[type]; }

}  // namespace

// The derived parts are gone by now, so unregistering relies only on the members of this base.
IEventReceiverBase::~IEventReceiverBase() { EventBus::Unregister(*this); }

void EventBus::Register(IEventReceiverBase& target) {
  for (const auto& heard : target._heard) {
    Channel& channel = ChannelOf(*heard.Event);
    if (channel.Receivers.Add(&target)) channel.ListReceivers();
  }
  target._isRegistered = true;
}

void EventBus::Unregister(IEventReceiverBase& target) {
  // Clearing the flag first makes a second call do nothing. A receiver can also outlive the
  // application's state, and then there are no channels left to leave.
  if (!std::exchange(target._isRegistered, false) || !platform::ApplicationState::Exists()) return;
  for (const auto& heard : target._heard) {
    Channel& channel = ChannelOf(*heard.Event);
    if (channel.Receivers.Remove(&target)) channel.ListReceivers();
  }
}

platform::Subscription EventBus::Subscribe(const std::type_info& type,
                                           std::function<void(const IEventBusEvent&)> callback,
                                           std::source_location where) {
  return ChannelOf(type).Callbacks.Add(std::move(callback), where);
}

// Receivers keep their registered flag and their other channels: one that hears A and B still gets
// B after A is cleared.
void EventBus::Clear(const std::type_info& type) {
  Channel& channel = ChannelOf(type);
  channel.Receivers.Clear();
  channel.ListReceivers();
}

void EventBus::IterateOnBuffer(const std::type_info& type, const std::function<void(IEventReceiverBase&)>& visit) {
  const Channel& channel = ChannelOf(type);
  // Uses an index and reads the size anew each time, because a visit that registers or unregisters
  // reassigns InOrder and would invalidate iterators.
  for (std::size_t i = 0; i < channel.InOrder.size(); ++i) visit(*channel.InOrder[i]);
}

void EventBus::Raise(const std::type_info& type, const IEventBusEvent& event) {
  const auto callbacks = ChannelOf(type).Callbacks.Snapshot();
  for (auto callback = callbacks.rbegin(); callback != callbacks.rend(); ++callback) {
    try {
      if (!(*callback)->IsEnded()) (*callback)->Call(event);
    } catch (...) {
      (*callback)->LogCurrentFailure();
    }
  }

  IterateOnBuffer(type, [&](IEventReceiverBase& receiver) {
    const std::type_info& receiverType = typeid(receiver);  // the call may destroy it
    // Always finds an entry, since Register adds a receiver only to the channels of events in its
    // own list.
    const auto heard = std::ranges::find_if(receiver._heard, [&type](const auto& one) { return *one.Event == type; });
    try {
      heard->Call(receiver, event);
    } catch (const platform::ScopeClosed&) {
      // The receiver's scene has closed. That is no failure, and doesn't concern the code that raised the event.
    } catch (...) {
      platform::Log::Info(fmt::format("Raised event {0} but got an exception from {1}:\n{2}",
                                      platform::ShortTypeName(type), platform::ShortTypeName(receiverType),
                                      platform::DescribeCurrentException()));
    }
  });
}

}  // namespace client
