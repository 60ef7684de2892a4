// A value that code can subscribe to. A subscriber receives the current value at once, and then each change. Setting an
// equal value is not a change, but for types without == each value counts as different.
#pragma once

#include <concepts>
#include <utility>

#include "platform/reactive/observable.h"

namespace platform {

template <class T>
class ReactiveProperty;

// A read-only handle of a property. It keeps the last value when the property is destroyed.
template <class T>
class ReadOnlyReactiveProperty : public Observable<T> {
 public:
  const T& Value() const { return Shared().Value; }

 private:
  friend class ReactiveProperty<T>;

  struct State final : detail::Broadcast {
    explicit State(T value) : Value(std::move(value)) {}
    void Attach(detail::Sink& sink) override {
      Broadcast::Attach(sink);
      const T current = Value;
      sink.Next(&current);
    }
    // Subscribers get a copy, because one of them may change the property.
    void Notify() {
      if (!HasSinks()) return;
      const T current = Value;
      Next(&current);
    }
    T Value;
  };

  explicit ReadOnlyReactiveProperty(T value) : Observable<T>(Make<State>(std::move(value))) {}
  State& Shared() const { return static_cast<State&>(*this->Source()); }
};

template <class T>
class ReactiveProperty : public ReadOnlyReactiveProperty<T> {
 public:
  ReactiveProperty() : ReactiveProperty(T()) {}
  explicit ReactiveProperty(T value) : ReadOnlyReactiveProperty<T>(std::move(value)) {}
  ReactiveProperty(ReactiveProperty&&) noexcept = default;
  ~ReactiveProperty() {
    if (this->Source()) this->Shared().Clear();
  }

  void Set(T value) {
    if (Store(std::move(value))) ForceNotify();
  }
  void SetValueAndForceNotify(T value) {
    this->Shared().Value = std::move(value);
    ForceNotify();
  }
  void ForceNotify() { this->Shared().Notify(); }

  // Stores the value now. If it is a change, it is reported when the hold ends. So several properties can be changed
  // before any subscriber is called. Holds in local variables end in reverse order.
  Hold SetAndHoldNotification(T value) {
    if (!Store(std::move(value))) return {};
    return Hold([state = Ref(&this->Shared())] { state->Notify(); });
  }

 private:
  bool Store(T value) {
    T& current = this->Shared().Value;
    if constexpr (std::floating_point<T>) {
      if (current != current && value != value) return false;
    }
    if constexpr (std::equality_comparable<T>) {
      if (current == value) return false;
    }
    current = std::move(value);
    return true;
  }
};

}  // namespace platform
