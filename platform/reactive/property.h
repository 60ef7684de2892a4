// A value that can be watched. A subscriber hears the current value at once, and then each change. Setting an equal
// value is no change; values of a type without == are all different.
#pragma once

#include <concepts>
#include <utility>

#include "platform/reactive/observable.h"

namespace platform {

template <class T>
class ReactiveProperty;

// A handle to somebody's property. It keeps the last value when that goes.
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
    // Subscribers get a copy, since one of them may set the property.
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

  // Stores the value now, and tells of it, if it was a change, when the hold ends. So several properties can be brought
  // up to date before anybody looks; holds in local variables end in reverse order.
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
