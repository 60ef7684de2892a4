// Lets handlers that take time listen to one kind of signal, and lets whoever fires it wait for them all. A signal that
// is fired on the bus directly starts them too, with nobody waiting.
#pragma once

#include <functional>
#include <vector>

#include "platform/async/task_extensions.h"
#include "platform/reactive/event.h"
#include "platform/reactive/signal_bus.h"

namespace client {

// A service: register one for each kind of signal.
template <class T>
class AwaitableStream {
 public:
  explicit AwaitableStream(platform::SignalBus& signalBus)
      : _signalBus(signalBus), _listening(signalBus.GetStream<T>().Subscribe([this](const T& signal) {
          if (&signal != _beingFired) FireAwaitable(signal).Forget();
        })) {}
  AwaitableStream(const AwaitableStream&) = delete;

  platform::Subscription AsyncStreamSubscribe(std::function<platform::Task<>(T)> onNext) {
    return _registrations.Add(std::move(onNext));
  }

  // The bus's own subscribers hear it first.
  platform::Task<> AsyncStreamFire(T signal) {
    platform::Hold firing([this, outer = std::exchange(_beingFired, &signal)] { _beingFired = outer; });
    _signalBus.Fire(signal);
    firing.Dispose();
    return FireAwaitable(std::move(signal));
  }

  // Starts all handlers, and fails as soon as one does.
  platform::Task<> FireAwaitable(T signal) {
    std::vector<platform::Task<>> tasks;
    for (const auto& handler : _registrations.Snapshot()) {
      if (!handler->IsEnded()) tasks.push_back(handler->Call(signal));
    }
    co_await platform::WhenAllSucceed(std::move(tasks));
  }

 private:
  platform::SignalBus& _signalBus;
  platform::Handlers<platform::Task<>(T)> _registrations;
  const T* _beingFired = nullptr;
  platform::Subscription _listening;
};

}  // namespace client
