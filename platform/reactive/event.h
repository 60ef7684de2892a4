// An ordered list of handlers. As with streams, one added during a call isn't called and a removed one is skipped.
//
//   Event<int> CoinsChanged;
//   wallet.CoinsChanged.Add([this](int coins) { Show(coins); }).AddTo(_disposables);
//   CoinsChanged.SafeInvoke(70);
#pragma once

#include <functional>
#include <source_location>
#include <vector>

#include "platform/reactive/stream.h"

namespace platform {

namespace detail {

// Handlers are sinks only to share the way in which those are listed and ended.
class HandlerBase : public Sink {
 public:
  // For a catch block.
  void LogCurrentFailure() const;

  std::source_location AddedAt;

 private:
  void OnNext(const void*) final {}
};

}  // namespace detail

template <class Signature>
class Handlers;

template <class Result, class... Arguments>
class Handlers<Result(Arguments...)> {
 public:
  struct Handler final : detail::HandlerBase {
    std::function<Result(Arguments...)> Call;
  };

  Handlers() = default;
  Handlers(Handlers&&) noexcept = default;
  ~Handlers() { RemoveAll(); }

  bool IsEmpty() const { return !_list || !_list->HasSinks(); }

  // Whoever may look at it may listen.
  Subscription Add(std::function<Result(Arguments...)> call,
                   std::source_location where = std::source_location::current()) const {
    auto* const handler = new Handler;
    handler->Call = std::move(call);
    handler->AddedAt = where;
    return List()->Subscribe(handler);
  }

  void RemoveAll() {
    ForEach([](Handler& handler) { handler.Dispose(); });
  }

  // For a walk that takes time; skip those that have ended meanwhile.
  std::vector<Ref<Handler>> Snapshot() const {
    std::vector<Ref<Handler>> handlers;
    ForEach([&handlers](Handler& handler) { handlers.emplace_back(&handler); });
    return handlers;
  }

 protected:
  template <class Visit>
  void ForEach(Visit visit) const {
    if (_list) _list->ForEach([&visit](detail::Sink& sink) { visit(static_cast<Handler&>(sink)); });
  }

 private:
  const Ref<detail::Broadcast>& List() const {
    if (!_list) _list = Make<detail::Broadcast>();
    return _list;
  }

  mutable Ref<detail::Broadcast> _list;  // most events never get a handler
};

template <class... Arguments>
class Event : public Handlers<void(Arguments...)> {
 public:
  // What a handler throws reaches the caller, and the later handlers aren't called.
  void Invoke(Arguments... arguments) const {
    this->ForEach([&](auto& handler) { handler.Call(arguments...); });
  }

  // What a handler throws is logged, and the others are still called.
  void SafeInvoke(Arguments... arguments) const {
    this->ForEach([&](auto& handler) {
      try {
        handler.Call(arguments...);
      } catch (...) {
        handler.LogCurrentFailure();
      }
    });
  }
};

}  // namespace platform
