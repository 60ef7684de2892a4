// An ordered list of handlers. A handler that is added during a call is not called, and one that is removed is skipped.
// Streams work in the same way.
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

// Derives from Sink only to reuse the code for listing and removing sinks.
class HandlerBase : public Sink {
 public:
  HandlerBase() = default;
  explicit HandlerBase(Sink& downstream) : Sink(downstream) {}

  bool IsOwnerDestroyed() const { return Owner && !*Owner; }
  // Call it in a catch block. ScopeClosed is not logged.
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

  // Constant, so that code with read access to the event can add handlers.
  Subscription Add(std::function<Result(Arguments...)> call,
                   std::source_location where = std::source_location::current()) const {
    return Attach(std::nullopt, std::move(call), where);
  }
  // Adds a handler for a node or a component. It is removed automatically when the owner is destroyed.
  Subscription Add(const Mortal& owner, std::function<Result(Arguments...)> call,
                   std::source_location where = std::source_location::current()) const {
    return Attach(owner, std::move(call), where);
  }

  void RemoveAll() {
    for (const Ref<Handler>& handler : Snapshot()) handler->Dispose();
  }

  // For calling the handlers over several frames. The caller must skip those that have been removed, or whose owner has
  // been destroyed meanwhile.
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

  mutable Ref<detail::Broadcast> _list;  // created with the first handler, because most events never get one
};

template <class... Arguments>
class Event : public Handlers<void(Arguments...)> {
 public:
  // If a handler throws, the exception reaches the caller and the later handlers are not called.
  void Invoke(Arguments... arguments) const {
    this->ForEach([&](auto& handler) { handler.Call(arguments...); });
  }

  // If a handler throws, that is logged and the others are still called.
  void SafeInvoke(Arguments... arguments) const {
    this->ForEach([&](auto& handler) {
      try {
        handler.Call(arguments...);
      } catch (...) {
        handler.LogCurrentFailure();
      }
    });
  }

  // Returns the event as a stream of its argument, for operators and waits.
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
