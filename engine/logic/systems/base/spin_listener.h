// Items that sign up before the spin and then hear every signal of one kind until it ends, or they do.
//
// What is created later doesn't listen in that spin, and what listeners do wakes no listener of the same kind. One that
// fails keeps the signal from those behind it.
#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/logic/systems/base/game_system.h"
#include "engine/model/board/entity_decorator.h"

namespace engine {

void LogMissingListenerComponent(const IGameContext& context, const std::type_info& system,
                                 const IEntityDecorator& listener);

template <class T, class Signal>
class SpinListenerSystem : public BaseGameSystem<T, IActivatePreSpin>,
                           public Receives<Signal, SpinStartedSignal, SpinEndedSignal> {
  // Of a listener with several components, only the first one counts.
  virtual void Hear(const Signal& signal, IEntityDecorator& listener, const T& component) = 0;

  void TryActivatePreSpin(IGameSpinContext& context, const T&) final {
    if (std::ranges::count(_listeners, context.Source()) == 0) _listeners.push_back(context.Source());
  }

  // A spin that is only tried out announces no end.
  void OnSignalReceived(const SpinStartedSignal&) final { _listeners.clear(); }
  void OnSignalReceived(const SpinEndedSignal&) final { _listeners.clear(); }

  void OnSignalReceived(const Signal& signal) final {
    if (_listeners.empty() || std::exchange(_handlingSignal, true)) return;
    try {
      TellListeners(signal);
    } catch (...) {
      _handlingSignal = false;
      throw;
    }
    _handlingSignal = false;
  }

  void TellListeners(const Signal& signal) {
    for (std::size_t i = 0; i < _listeners.size(); ++i) {
      IEntityDecorator& listener = *_listeners[i];
      if (listener.State == SymbolStateType::Destroyed) continue;
      if (const auto component = listener.Components().Get<T>(true)) {
        Hear(signal, listener, *component);
      } else {
        LogMissingListenerComponent(signal.Context, typeid(*this), listener);
      }
    }
  }

  std::vector<platform::Ptr<IEntityDecorator>> _listeners;  // in the order of the spin's queue
  bool _handlingSignal = false;
};

}  // namespace engine
