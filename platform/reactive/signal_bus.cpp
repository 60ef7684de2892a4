/*
 * Passes each signal to the channel of its class unless the current filter drops it.
 */
#include "platform/reactive/signal_bus.h"

namespace platform {

SignalBus::~SignalBus() {
  for (const auto& [type, channel] : _channels) channel->Clear();
}

Hold SignalBus::SetFilter(Filter drops) {
  _filter = Make<HeldFilter>();
  _filter->Drops = std::move(drops);
  // Captures this filter's own object, so ending an older hold leaves a newer filter in place.
  return Hold([filter = _filter] { filter->Drops = nullptr; });
}

Ref<detail::Broadcast> SignalBus::ChannelOf(const std::type_info& type) {
  Ref<detail::Broadcast>& channel = _channels[type];
  if (!channel) channel = Make<detail::Broadcast>();
  return channel;
}

void SignalBus::Deliver(const std::type_info& type, const void* signal) {
  if (!_filter || !_filter->Drops || !_filter->Drops(type)) ChannelOf(type)->Next(signal);
}

}  // namespace platform
