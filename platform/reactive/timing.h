// Streams that go by frames or by the real clock, which runs on while popups stop the scaled one. Time is looked at
// once a frame, in the update phase.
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
// First after one period, counted from subscribing. A long frame gives one tick, not several.
Observable<Unit> Interval(std::chrono::nanoseconds period);

// The last value of each burst, once the stream has been quiet for so long or has completed.
template <class T>
Observable<T> Throttle(const Observable<T>& stream, std::chrono::nanoseconds quiet) {
  return Observable<T>(detail::Throttle(stream.Source(), quiet, &detail::CopyOf<T>));
}

// Passes a value on at once, and drops those that follow within the pause.
template <class T>
Observable<T> ThrottleFirst(const Observable<T>& stream, std::chrono::nanoseconds pause) {
  return Observable<T>(detail::ThrottleFirst(stream.Source(), pause));
}

// What came in each period, which may be nothing. A period ends early with its `count`th value.
template <class T>
Observable<std::vector<T>> Buffer(const Observable<T>& stream, std::chrono::nanoseconds period, std::size_t count) {
  return detail::AsLists<T>(detail::Buffer(stream.Source(), period, count, &detail::CopyOf<T>));
}

// What came in a frame, at its end; nothing for a frame without values.
template <class T>
Observable<std::vector<T>> BatchFrame(const Observable<T>& stream) {
  return detail::AsLists<T>(detail::BatchFrame(stream.Source(), &detail::CopyOf<T>));
}

}  // namespace platform
