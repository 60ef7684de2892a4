// Lets handlers that take time listen to a subject, and lets whoever fires wait for them all. A value that is emitted
// on the subject directly starts them too, with nobody waiting.
#pragma once

#include <functional>
#include <vector>

#include "platform/async/task_extensions.h"
#include "platform/reactive/event.h"
#include "platform/reactive/subject.h"

namespace client {

template <class T>
class AwaitableStream {
 public:
  // The subject must outlive it.
  explicit AwaitableStream(platform::Subject<T>& stream)
      : _stream(stream), _listening(stream.Subscribe([this](const T& value) {
          if (&value != _beingFired) FireAwaitable(value).Forget();
        })) {}
  AwaitableStream(const AwaitableStream&) = delete;

  platform::Subscription AsyncStreamSubscribe(std::function<platform::Task<>(T)> onNext) {
    return _registrations.Add(std::move(onNext));
  }

  // The subject's own subscribers hear it first.
  platform::Task<> AsyncStreamFire(T value) {
    struct Firing {
      const T*& Current;
      const T* Outer;
      ~Firing() { Current = Outer; }
    };
    {
      const Firing firing{_beingFired, std::exchange(_beingFired, &value)};
      _stream.OnNext(value);
    }
    return FireAwaitable(std::move(value));
  }

  // Starts all handlers, and fails as soon as one does.
  platform::Task<> FireAwaitable(T value) {
    std::vector<platform::Task<>> tasks;
    for (const auto& handler : _registrations.Snapshot()) {
      if (!handler->IsEnded()) tasks.push_back(handler->Call(value));
    }
    co_await platform::WhenAllSucceed(std::move(tasks));
  }

 private:
  platform::Subject<T>& _stream;
  platform::Handlers<platform::Task<>(T)> _registrations;
  const T* _beingFired = nullptr;
  platform::Subscription _listening;
};

}  // namespace client
