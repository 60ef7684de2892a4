// A stream of values that code can subscribe to. An Observable is a small handle. It is safe to use after the subject
// or property behind it has been destroyed; there are no more values then.
//
//   _coins.Where([](int coins) { return coins > 0; }).Subscribe([this](int coins) { Show(coins);
//   }).AddTo(_disposables);
//
// Subscribers receive values at once, in the order in which they subscribed. One that is added meanwhile is not called,
// and one that is removed is skipped. If a subscriber throws, the exception reaches the code that has emitted the
// value. Only for the main loop. See await.h for waits, and timing.h for operators that need a clock.
#pragma once

#include <cstddef>
#include <type_traits>
#include <utility>
#include <vector>

#include "platform/reactive/stream.h"

namespace platform {

// The value of a stream that only reports that something happened.
struct Unit {
  bool operator==(const Unit&) const = default;
};

template <class T = Unit>
class Observable {
 public:
  explicit Observable(Ref<detail::Source> source) : _source(std::move(source)) {}

  // The function takes the value or has no parameter.
  template <class Function>
  Subscription Subscribe(Function onNext) const {
    return _source->Subscribe(new detail::LastSink(Untyped(std::move(onNext))));
  }
  template <class Function, class Completion>
  Subscription Subscribe(Function onNext, Completion onCompleted) const {
    using Step = decltype(Untyped(std::move(onNext)));
    struct CompletingSink final : detail::Sink {
      CompletingSink(Step next, Completion completion) : OnValue(std::move(next)), OnCompleted(std::move(completion)) {}
      void OnNext(const void* value) override { OnValue(value); }
      void OnEnd(std::exception_ptr error) override { error ? std::rethrow_exception(error) : void(OnCompleted()); }
      Step OnValue;
      Completion OnCompleted;
    };
    return _source->Subscribe(new CompletingSink(Untyped(std::move(onNext)), std::move(onCompleted)));
  }
  template <class Function>
  Subscription SubscribeOnce(Function onNext) const {
    return Take(1).Subscribe(std::move(onNext));
  }

  template <class Function>
  auto Select(Function map) const {
    using Result = std::remove_cvref_t<std::invoke_result_t<Function&, const T&>>;
    return Through<Result>([map](const void* value, detail::Sink& next) mutable {
      const Result mapped = map(ValueAt(value));
      next.Next(&mapped);
    });
  }
  Observable<Unit> AsUnit() const {
    return Select([](const T&) { return Unit(); });
  }

  template <class Predicate>
  Observable Where(Predicate passes) const {
    return Through<T>([passes](const void* value, detail::Sink& next) mutable {
      if (passes(ValueAt(value))) next.Next(value);
    });
  }
  Observable Skip(int count) const { return Observable(detail::Skip(_source, count)); }
  template <class Predicate>
  Observable SkipWhile(Predicate skips) const {
    return Where([skips, isOpen = false](const T& value) mutable { return isOpen = isOpen || !skips(value); });
  }
  // The resulting streams complete after their last value.
  Observable Take(int count) const { return Observable(detail::Take(_source, count)); }
  template <class Predicate>
  Observable TakeWhile(Predicate takes) const {
    return Through<T>([takes](const void* value, detail::Sink& next) mutable {
      takes(ValueAt(value)) ? next.Next(value) : next.End();
    });
  }

  // Subscribes to this stream first. Completes when both have completed.
  Observable Merge(const Observable& other) const { return Observable(detail::Merge({_source, other._source})); }

  // For code that implements operators.
  const Ref<detail::Source>& Source() const { return _source; }
  static const T& ValueAt(const void* value) { return *static_cast<const T*>(value); }
  template <class Result, class Step>
  Observable<Result> Through(Step step) const {
    return Observable<Result>(Ref<detail::Source>(new detail::Operator<Step>(_source, std::move(step))));
  }

 private:
  template <class Function>
  static auto Untyped(Function function) {
    return [function = std::move(function)]([[maybe_unused]] const void* value) mutable {
      if constexpr (std::is_invocable_v<Function&, const T&>) {
        function(ValueAt(value));
      } else {
        function();
      }
    };
  }

  Ref<detail::Source> _source;
};

template <class T>
Observable<T> Merge(const std::vector<Observable<T>>& streams) {
  std::vector<Ref<detail::Source>> sources;
  for (const Observable<T>& stream : streams) sources.push_back(stream.Source());
  return Observable<T>(detail::Merge(std::move(sources)));
}

// Emits whenever one of the streams has a value. The streams may have different types.
template <class... T>
Observable<Unit> MergeWithoutReturnValue(const Observable<T>&... streams) {
  return Observable<Unit>(detail::Merge({streams.AsUnit().Source()...}));
}

// Emits the result of `combine` for the latest values of all inputs, whenever one of them changes. It starts when each
// input has had a value.
//
//   CombineLatest([](int coins, int price) { return coins >= price; }, _coins, _price)
template <class Function, class... T>
auto CombineLatest(Function combine, const Observable<T>&... inputs) {
  const Observable<const void*> latest(detail::CombineLatest({inputs.Source()...}, {&detail::CopyOf<T>...}));
  return [&]<std::size_t... Index>(std::index_sequence<Index...>) {
    return latest.Select(
        [combine](const void* const& first) mutable { return combine(Observable<T>::ValueAt((&first)[Index])...); });
  }(std::index_sequence_for<T...>());
}

}  // namespace platform
