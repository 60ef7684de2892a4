// Operators that use frames or the real clock. The real clock continues while popups stop the scaled one. The time is
// checked once in each frame, in the update phase.
#pragma once

#include <chrono>
#include <vector>

#include "platform/reactive/observable.h"

namespace platform {

namespace detail {

using Period = std::chrono::nanoseconds;

Ref<Source> Throttle(Ref<Source> source, Period quiet, CopyValue copy);
Ref<Source> ThrottleFirst(Ref<Source> source, Period pause);
// These two emit a std::vector<KeptValue>.
Ref<Source> Buffer(Ref<Source> source, Period period, std::size_t count, CopyValue copy);
Ref<Source> BatchFrame(Ref<Source> source, CopyValue copy);

template <class T>
Observable<std::vector<T>> AsLists(Ref<Source> batches) {
  return Observable<std::vector<KeptValue>>(std::move(batches)).Select([](const std::vector<KeptValue>& batch) {
    std::vector<T> values;
    for (const KeptValue& kept : batch) values.push_back(Observable<T>::ValueAt(kept.Address));
    return values;
  });
}

}  // namespace detail

Observable<Unit> EveryUpdate();
// Emits for the first time one period after the subscription. After a long frame it emits only once.
Observable<Unit> Interval(std::chrono::nanoseconds period);

// Emits only the last value of a group, after the stream has had no new value for this time, or has completed.
template <class T>
Observable<T> Throttle(const Observable<T>& stream, std::chrono::nanoseconds quiet) {
  return Observable<T>(detail::Throttle(stream.Source(), quiet, &detail::CopyOf<T>));
}

// Emits a value at once and drops those that follow within the pause.
template <class T>
Observable<T> ThrottleFirst(const Observable<T>& stream, std::chrono::nanoseconds pause) {
  return Observable<T>(detail::ThrottleFirst(stream.Source(), pause));
}

// Emits the values of each period, even if there are none. A period ends early when it has `count` values.
template <class T>
Observable<std::vector<T>> Buffer(const Observable<T>& stream, std::chrono::nanoseconds period, std::size_t count) {
  return detail::AsLists<T>(detail::Buffer(stream.Source(), period, count, &detail::CopyOf<T>));
}

// Emits the values of each frame at its end. Frames without values are skipped.
template <class T>
Observable<std::vector<T>> BatchFrame(const Observable<T>& stream) {
  return detail::AsLists<T>(detail::BatchFrame(stream.Source(), &detail::CopyOf<T>));
}

}  // namespace platform
