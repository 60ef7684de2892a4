// The writing end of a stream without memory: subscribers hear only what is emitted after they came. Hand it out as the
// Observable that it is. When it goes, so do its subscriptions, and waits for it are cancelled.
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
  // Nothing follows these, and later subscribers hear of the end at once.
  void OnCompleted() { Sinks().End(nullptr); }
  void OnError(std::exception_ptr error) { Sinks().End(std::move(error)); }
  // Emitting and subscribing throw from now on.
  void Dispose() { Sinks().Dispose(); }

 private:
  detail::Broadcast& Sinks() const { return static_cast<detail::Broadcast&>(*this->Source()); }
};

}  // namespace platform
