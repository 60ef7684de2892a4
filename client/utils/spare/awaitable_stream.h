// A signal whose handlers return tasks, so that the sender can wait for all of them. If the signal is fired directly on
// the bus, the handlers start, too, but nothing waits for them.
#pragma once

#include <functional>
#include <vector>

#include "platform/async/task_extensions.h"
#include "platform/reactive/event.h"
#include "platform/reactive/signal_bus.h"

namespace client {

// A service. Register one for each type of signal.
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

  // Normal subscribers of the bus get the signal first.
  platform::Task<> AsyncStreamFire(T signal) {
    platform::Hold firing([this, outer = std::exchange(_beingFired, &signal)] { _beingFired = outer; });
    _signalBus.Fire(signal);
    firing.Dispose();
    return FireAwaitable(std::move(signal));
  }

  // Starts all handlers. Throws as soon as one fails.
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
