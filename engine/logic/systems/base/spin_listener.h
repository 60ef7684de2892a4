// The base of items that register before the spin and then receive all signals of one kind, until the spin ends or they
// are destroyed.
//
// Items that are created later don't receive signals in that spin. Effects of a listener trigger no listener of the
// same kind. If a listener fails, the ones behind it don't receive the signal.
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
  // If a listener has several such components, only the first one is used.
  virtual void Hear(const Signal& signal, IEntityDecorator& listener, const T& component) = 0;

  void TryActivatePreSpin(IGameSpinContext& context, const T&) final {
    if (std::ranges::count(_listeners, context.Source()) == 0) _listeners.push_back(context.Source());
  }

  // Both signals clear the list, because simulated spins send no SpinEndedSignal.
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
