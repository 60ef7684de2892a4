// Between two requests, a run waits for one answer of the player: a spin, a pick or a purchase. Each such question is
// an input state, and the run keeps them in a queue. The client shows the first one, and the next request must answer
// it.
#pragma once

#include <concepts>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/ref.h"

namespace engine {

class IGameInputState : public platform::Object {};

class PlayerInputState {
 public:
  // Absent when the queue is empty.
  platform::Ref<IGameInputState> CurrentState() const { return _states.empty() ? nullptr : _states.front(); }
  std::size_t Count() const { return _states.size(); }

  // Removes the first input state. Returns false if there is none.
  bool TryProgressToNextState();
  // Removes the answered input state, wherever it is in the queue. Handling the answer may have put another one before
  // it.
  void Remove(const IGameInputState& answered);
  void AddNewInputState(platform::Ref<IGameInputState> state, bool isFirst);
  // Inserts an input state directly behind the current one. It may also be the current one again.
  void ExtendCurrentInputState(platform::Ref<IGameInputState> state);
  // Ends the run, even if it was waiting for other answers.
  void ForceGameOver(bool didWin);

  // In the order of the queue.
  template <std::predicate<const IGameInputState&> Predicate>
  std::vector<platform::Ref<IGameInputState>> Query(Predicate predicate) const {
    std::vector<platform::Ref<IGameInputState>> found;
    for (const platform::Ref<IGameInputState>& state : _states) {
      if (predicate(*state)) found.push_back(state);
    }
    return found;
  }

  static void Describe(platform::Description<PlayerInputState>& type);

 private:
  std::vector<platform::Ref<IGameInputState>> _states;
};

}  // namespace engine
