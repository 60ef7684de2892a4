// States that control an agent, one at a time. In addition there can be one state that always runs, before the present
// one:
//
//   StateMachine<Guard, Mood> moods(guard);
//   moods.AddState(Mood::Calm, std::make_unique<Calm>());
//   moods.ChangeState(Mood::Calm);
//   moods.Update();
#pragma once

#include <memory>
#include <optional>

#include "platform/core/exception.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"

namespace client {

template <class TAgent, class TType>
class StateMachine;

template <class TAgent, class TType>
class State {
 public:
  virtual ~State() = default;

  TAgent& Agent() const { return Owner->Agent; }
  void SetOwningStateMachine(StateMachine<TAgent, TType>& owner) { Owner = owner; }

  virtual void Update() {}
  virtual void Enter() {}
  virtual void Exit() {}

 protected:
  platform::Ptr<StateMachine<TAgent, TType>> Owner;
};

template <class TAgent, class TType>
class StateMachine {
 public:
  using AnyState = State<TAgent, TType>;

  explicit StateMachine(TAgent& agent, std::unique_ptr<AnyState> globalState = nullptr)
      : Agent(agent), _globalState(std::move(globalState)) {
    if (!_globalState) return;
    _globalState->SetOwningStateMachine(*this);
    _globalState->Enter();
  }
  StateMachine(const StateMachine&) = delete;

  TAgent& Agent;

  // Absent before the first ChangeState.
  std::optional<TType> CurrentStateType() const { return _currentStateType; }

  void AddState(TType type, std::unique_ptr<AnyState> state) {
    state->SetOwningStateMachine(*this);
    if (!_stateMapping.TryAdd(type, std::move(state)))
      throw platform::ArgumentException("The state has already been added", "type");
  }
  // A state may call this, too. If there is no state for this type, throws and changes nothing.
  void ChangeState(TType type) {
    AnyState& next = *_stateMapping.At(type);
    if (_currentState) _currentState->Exit();
    _currentStateType = type;
    _currentState = next;
    next.Enter();
  }
  void Update() {
    if (_globalState) _globalState->Update();
    if (_currentState) _currentState->Update();
  }

 private:
  std::optional<TType> _currentStateType;
  std::unique_ptr<AnyState> _globalState;
  platform::Ptr<AnyState> _currentState;
  platform::OrderedMap<TType, std::unique_ptr<AnyState>> _stateMapping;
};

}  // namespace client
