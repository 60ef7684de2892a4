// The engine always waits for something in a run, and names it by a state. For each kind of state, one handler gets the
// player's answer. Each folder adds its handlers to the run's scope. If two handle the same state, the later one is
// used.
//
//   class MidRunShopStateHandler final : public GameStateHandler<engine::InGameShopInputState> { … };
//   scope.Append<IGameStateHandler, MidRunShopStateHandler>();
#pragma once

#include <typeinfo>

#include "engine/model/run/input_queue.h"
#include "platform/async/task.h"
#include "platform/reactive/property.h"

namespace client {

using InputState = platform::Ref<engine::IGameInputState>;

class IGameStateHandler {
 public:
  virtual ~IGameStateHandler() = default;
  virtual bool Handles(const engine::IGameInputState& state) const = 0;
  // Returns the next state. If it returns none, for example because the engine refused a request, the engine is asked
  // for the present state.
  virtual platform::Task<InputState> Handle(InputState state) = 0;
};

// Handles exactly these classes, and none that are derived from them.
template <class... States>
class GameStateHandler : public IGameStateHandler {
 public:
  bool Handles(const engine::IGameInputState& state) const final { return ((typeid(state) == typeid(States)) || ...); }
};

class IMainGameStateController {
 public:
  virtual ~IMainGameStateController() = default;
  // Ends the wait for the spin button, and continues with that state. Throws if the spin has begun already.
  virtual void InterruptPreSpinInputState(InputState nextInputState) = 0;
  // The state that is being handled, or will be next.
  virtual platform::ReadOnlyReactiveProperty<InputState> NextInputState() const = 0;
  virtual platform::ReadOnlyReactiveProperty<bool> IsWaitingForSpinClick() const = 0;
};

}  // namespace client
