// Stores messages from code that runs outside of requests until the client fetches them. Each type of message has its
// own queue, oldest first. The type is the one that is named in the call. Only for the main loop, like the rest of the
// engine.
#pragma once

#include <concepts>
#include <deque>
#include <typeindex>
#include <unordered_map>

#include "engine/model/notifications/notification.h"
#include "platform/core/ref.h"

namespace engine {

class ClientMessageQueueService {
 public:
  template <std::derived_from<IEngineMessage> T>
  void PushMessage(platform::Ref<T> message) {
    _messageQueues[typeid(T)].push_back(std::move(message));
  }

  // Both return nothing if there is no message.
  template <std::derived_from<IEngineMessage> T>
  platform::Ref<T> PeekNextMessage() {
    const auto& queue = _messageQueues[typeid(T)];
    return queue.empty() ? nullptr : queue.front().template As<T>();
  }
  template <std::derived_from<IEngineMessage> T>
  platform::Ref<T> PopNextMessage() {
    const platform::Ref<T> message = PeekNextMessage<T>();
    if (message) _messageQueues[typeid(T)].pop_front();
    return message;
  }
  void ForgetAll() { _messageQueues.clear(); }

 private:
  std::unordered_map<std::type_index, std::deque<platform::Ref<IEngineMessage>>> _messageQueues;
};

}  // namespace engine
