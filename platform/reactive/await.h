// Waits for a value of a stream. For a property, this is the current value; for a subject, it is the next one.
//
// The wait is cancelled as soon as its token is. It ends with ScopeClosed if the waiter's scope closes or the stream's
// source is destroyed. It fails if the stream fails, or if the stream completes without a value.
#pragma once

#include <functional>

#include "platform/async/cancellation.h"
#include "platform/async/task.h"
#include "platform/reactive/property.h"

namespace platform {

namespace detail {

class AwaitingSink : public Sink {
 public:
  void Await(Source& source, const CancellationToken& token);

 protected:
  virtual void Fail(std::exception_ptr error) = 0;

 private:
  void OnEnd(std::exception_ptr error) final;

  CancellationRegistration _cancellation;
  CancellationRegistration _closing;
};

template <class T>
struct FirstValueSink final : AwaitingSink {
  ~FirstValueSink() override {
    if (!Outcome.IsCompleted()) Fail(std::make_exception_ptr(ScopeClosed()));
  }
  void OnNext(const void* value) override {
    Dispose();
    Outcome.Complete(Observable<T>::ValueAt(value));
  }
  void Fail(std::exception_ptr error) override { Outcome.Fail(std::move(error)); }

  TaskSource<T> Outcome = TaskSource<T>::OpenEnded();
};

}  // namespace detail

template <class T>
Task<T> AwaitFirstValue(const Observable<T>& stream, const CancellationToken& token = {}) {
  const auto sink = Make<detail::FirstValueSink<T>>();
  sink->Await(*stream.Source(), token);
  return sink->Outcome.Task();
}

template <class T>
  requires(!std::is_arithmetic_v<T>)
Task<T> AwaitFirstNonNullValue(const Observable<T>& stream) {
  return AwaitFirstValue(stream.Where([](const T& value) { return value != T(); }));
}

// Waits for the next change of the property.
template <class T>
Task<T> AwaitNextValue(const ReadOnlyReactiveProperty<T>& property, const CancellationToken& token = {}) {
  return AwaitFirstValue(property.Skip(1), token);
}

// When the coroutine continues, the flag may have changed again, because another subscriber may have been called first.
Task<> WhenTrue(const Observable<bool>& flag, const CancellationToken& token = {});
Task<> WhenFalse(const Observable<bool>& flag, const CancellationToken& token = {});
// Calls the function once, for the first true value.
Subscription WhenTrue(const Observable<bool>& flag, std::function<void()> onTrue);

}  // namespace platform
