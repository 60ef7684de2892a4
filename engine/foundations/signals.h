// How services react to what happens elsewhere in the engine without calling each other.
//
// Whoever changes something sends a signal; every service that receives signals of exactly that type hears it at once,
// one after the other, in the order in which they were registered. Collect() asks every handler of a request for its
// answers. A receiver or handler that fails is logged and skipped; the sender never notices.
#pragma once

#include <span>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/foundations/debug.h"
#include "engine/foundations/game_container.h"
#include "platform/async/task.h"
#include "platform/core/ref.h"

namespace engine {

template <class Signal>
class ISignalReceiver {
 public:
  virtual ~ISignalReceiver() = default;
  virtual void OnSignalReceived(const Signal& signal) = 0;
};

// `class QuestTracker : public Receives<SpinEndedSignal, GameOverSignal>` says what a service hears.
template <class... Signals>
class Receives : public ISignalReceiver<Signals>... {
 public:
  template <class Receiver>
  static void AppendTo(platform::Container& container) {
    (container.Append<ISignalReceiver<Signals>, Receiver>(), ...);
  }
};

// Receivers hear signals in the order in which they are listed here.
template <class... Receivers>
void AppendReceivers(platform::Container& container) {
  (Receivers::template AppendTo<Receivers>(container), ...);
}

// A request whose answers are records of type `TResponse`; an absent answer is none.
template <class TResponse>
struct ICollectRequest {
  using Response = TResponse;
};

template <class Request>
class ICollectHandler {
 public:
  virtual ~ICollectHandler() = default;
  virtual platform::Ref<typename Request::Response> Handle(const Request& request) = 0;
};

template <class Request>
class ICollectEnumerableHandler {
 public:
  virtual ~ICollectEnumerableHandler() = default;
  virtual std::vector<platform::Ref<typename Request::Response>> Handle(const Request& request) = 0;
};

template <class Request>
class IAsyncCollectHandler {
 public:
  virtual ~IAsyncCollectHandler() = default;
  virtual platform::Task<platform::Ref<typename Request::Response>> HandleAsync(Request request) = 0;
};

class GameSignalController {
 public:
  GameSignalController(IGameContainer& container, IDebug& debug) : _container(container.Container()), _debug(debug) {}

  template <class Signal>
  void SendSignal(const Signal& signal) {
    for (ISignalReceiver<Signal>* const receiver : ReceiversOf<Signal>()) {
      try {
        receiver->OnSignalReceived(signal);
      } catch (...) {
        LogFailure("Signal handle Error: handler ", typeid(*receiver), typeid(Signal));
      }
    }
  }

  // First every single answer, then every sequence, then the asynchronous answers, which are awaited one at a time.
  template <class Request>
  platform::Task<std::vector<platform::Ref<typename Request::Response>>> Collect(Request request) {
    std::vector<platform::Ref<typename Request::Response>> answers;
    const auto add = [&answers](platform::Ref<typename Request::Response> answer) {
      if (answer) answers.push_back(std::move(answer));
    };
    for (auto* const handler : _container.GetAll<ICollectHandler<Request>>()) {
      try {
        add(handler->Handle(request));
      } catch (...) {
        LogFailure("Collect handle Error: handler ", typeid(*handler), typeid(Request));
      }
    }
    for (auto* const handler : _container.GetAll<ICollectEnumerableHandler<Request>>()) {
      try {
        for (auto& answer : handler->Handle(request)) answers.push_back(std::move(answer));
      } catch (...) {
        LogFailure("Collect Enumerable handle Error: handler ", typeid(*handler), typeid(Request));
      }
    }
    for (auto* const handler : _container.GetAll<IAsyncCollectHandler<Request>>()) {
      try {
        add(co_await handler->HandleAsync(request));
      } catch (...) {
        LogFailure("async Collect handle Error: handler ", typeid(*handler), typeid(Request));
      }
    }
    co_return answers;
  }

 private:
  template <class Signal>
  std::span<ISignalReceiver<Signal>* const> ReceiversOf() {
    try {
      return _container.GetAll<ISignalReceiver<Signal>>();
    } catch (...) {
      LogMissingReceivers(typeid(ISignalReceiver<Signal>));
      return {};
    }
  }

  // Both are called while the exception is being handled.
  void LogMissingReceivers(const std::type_info& receiver);
  void LogFailure(std::string_view what, const std::type_info& handler, const std::type_info& subject);

  platform::Container& _container;
  IDebug& _debug;
};

}  // namespace engine
