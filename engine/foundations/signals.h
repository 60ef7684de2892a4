// Lets services react to changes elsewhere in the engine without knowing each other.
//
// Code that changes something sends a signal. All services that receive signals of exactly that type are called at
// once, in the order in which they were registered. Collect() asks all handlers of a request for their answers. If a
// receiver or handler fails, that is logged and the others continue. The sender doesn't notice it.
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

// Declares which signals a service receives: `class QuestTracker : public Receives<SpinEndedSignal, GameOverSignal>`.
template <class... Signals>
class Receives : public ISignalReceiver<Signals>... {
 public:
  template <class Receiver>
  static void AppendTo(platform::Container& container) {
    (container.Append<ISignalReceiver<Signals>, Receiver>(), ...);
  }
};

// Receivers get signals in the order in which they are listed here.
template <class... Receivers>
void AppendReceivers(platform::Container& container) {
  (Receivers::template AppendTo<Receivers>(container), ...);
}

// A request whose answers are records of type `TResponse`. Absent answers are ignored.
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

  // Collects first the single answers, then the lists of answers, and then the asynchronous answers one after the
  // other.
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

  // Both must be called from a catch block.
  void LogMissingReceivers(const std::type_info& receiver);
  void LogFailure(std::string_view what, const std::type_info& handler, const std::type_info& subject);

  platform::Container& _container;
  IDebug& _debug;
};

}  // namespace engine
