// The engine says what a run waits for, and one handler for each kind of such state gets the player's answer to it. A
// folder appends its handlers to the run's scope; of two for one state the later counts.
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
  // Gives the state that follows. With none, as after a refusal, the engine is asked where the run stands.
  virtual platform::Task<InputState> Handle(InputState state) = 0;
};

// For exactly these classes.
template <class... States>
class GameStateHandler : public IGameStateHandler {
 public:
  bool Handles(const engine::IGameInputState& state) const final { return ((typeid(state) == typeid(States)) || ...); }
};

class IMainGameStateController {
 public:
  virtual ~IMainGameStateController() = default;
  // Goes on with that state in place of the spin. Throws when the spin has begun.
  virtual void InterruptPreSpinInputState(InputState nextInputState) = 0;
  // The one that is being handled, or is about to be.
  virtual platform::ReadOnlyReactiveProperty<InputState> NextInputState() const = 0;
  virtual platform::ReadOnlyReactiveProperty<bool> IsWaitingForSpinClick() const = 0;
};

}  // namespace client
