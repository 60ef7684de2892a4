// Where work that runs outside any request leaves messages for the client, which polls for them. Each type of message
// has a queue of its own, the oldest first; the type is the one named at the call. Like all else in the engine it is
// used on the main loop only.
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

  // Both are absent when there is none.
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
