// An ordered list of handlers. As with streams, one added during a call isn't called and a removed one is skipped.
//
//   Event<int> CoinsChanged;
//   wallet.CoinsChanged.Add([this](int coins) { Show(coins); }).AddTo(_disposables);
//   CoinsChanged.SafeInvoke(70);
#pragma once

#include <functional>
#include <optional>
#include <source_location>
#include <tuple>
#include <vector>

#include "platform/core/weak.h"
#include "platform/reactive/observable.h"

namespace platform {

namespace detail {

// Handlers are sinks only to share the way in which those are listed and ended.
class HandlerBase : public Sink {
 public:
  HandlerBase() = default;
  explicit HandlerBase(Sink& downstream) : Sink(downstream) {}

  bool IsOwnerDestroyed() const { return Owner && !*Owner; }
  // For a catch block. ScopeClosed is no failure.
  void LogCurrentFailure() const;

  std::source_location AddedAt;
  std::optional<Weak<const Mortal>> Owner;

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
    using HandlerBase::HandlerBase;
    std::function<Result(Arguments...)> Call;
  };

  Handlers() = default;
  Handlers(Handlers&&) noexcept = default;
  ~Handlers() { RemoveAll(); }

  bool IsEmpty() const { return !_list || !_list->HasSinks(); }

  // Whoever may look at it may listen.
  Subscription Add(std::function<Result(Arguments...)> call,
                   std::source_location where = std::source_location::current()) const {
    return Attach(std::nullopt, std::move(call), where);
  }
  // A node's or component's handler, which ends by itself when that is destroyed.
  Subscription Add(const Mortal& owner, std::function<Result(Arguments...)> call,
                   std::source_location where = std::source_location::current()) const {
    return Attach(owner, std::move(call), where);
  }

  void RemoveAll() {
    for (const Ref<Handler>& handler : Snapshot()) handler->Dispose();
  }

  // For a walk that takes time; skip those that have ended or lost their owner meanwhile.
  std::vector<Ref<Handler>> Snapshot() const {
    std::vector<Ref<Handler>> handlers;
    ForEach([&handlers](Handler& handler) { handlers.emplace_back(&handler); });
    return handlers;
  }

 protected:
  const Ref<detail::Broadcast>& List() const {
    if (!_list) _list = Make<detail::Broadcast>();
    return _list;
  }

  template <class Visit>
  void ForEach(Visit visit) const {
    if (!_list) return;
    _list->ForEach([&visit](detail::Sink& sink) {
      auto& handler = static_cast<Handler&>(sink);
      handler.IsOwnerDestroyed() ? handler.Dispose() : void(visit(handler));
    });
  }

 private:
  Subscription Attach(std::optional<Weak<const Mortal>> owner, std::function<Result(Arguments...)> call,
                      std::source_location where) const {
    auto* const handler = new Handler;
    handler->Call = std::move(call);
    handler->AddedAt = where;
    handler->Owner = std::move(owner);
    return List()->Subscribe(handler);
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

  // The event as a stream of its argument, for operators and waits.
  auto AsObservable() const
    requires(sizeof...(Arguments) <= 1)
  {
    using Item = std::remove_cvref_t<std::tuple_element_t<0, std::tuple<Arguments..., Unit>>>;
    struct Stream final : detail::Source {
      explicit Stream(Ref<detail::Broadcast> list) : List(std::move(list)) {}
      void Attach(detail::Sink& sink) override {
        const auto handler = Make<typename Event::Handler>(sink);
        handler->Call = [&sink](Arguments... arguments) {
          const Item value{arguments...};
          sink.Next(&value);
        };
        List->Attach(*handler);
      }
      Ref<detail::Broadcast> List;
    };
    return Observable<Item>(Make<Stream>(this->List()));
  }
};

}  // namespace platform
