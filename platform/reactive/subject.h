// The writing end of a stream without memory: subscribers receive only values that are emitted after they have
// subscribed. Pass it to other code as an Observable. When it is destroyed, its subscriptions end, and waits for it are
// cancelled.
#pragma once

#include <exception>

#include "platform/reactive/observable.h"

namespace platform {

template <class T = Unit>
class Subject : public Observable<T> {
 public:
  Subject() : Observable<T>(Make<detail::Broadcast>()) {}
  Subject(Subject&&) noexcept = default;
  ~Subject() {
    if (this->Source()) Sinks().Clear();
  }

  bool HasObservers() const { return Sinks().HasSinks(); }

  void OnNext(const T& value = T()) { Sinks().Next(&value); }
  // Nothing can be emitted after these. Later subscribers are notified of the end at once.
  void OnCompleted() { Sinks().End(nullptr); }
  void OnError(std::exception_ptr error) { Sinks().End(std::move(error)); }
  // After this, emitting and subscribing throws.
  void Dispose() { Sinks().Dispose(); }

 private:
  detail::Broadcast& Sinks() const { return static_cast<detail::Broadcast&>(*this->Source()); }
};

}  // namespace platform
