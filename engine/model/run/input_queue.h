// Between two requests a run waits for one answer of the player: a spin, a pick, a purchase. Every such question is an
// input state, and the run keeps them in a queue. Its head is what the client shows and what the next request has to
// answer; those behind it follow.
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

  // Drops the head; false when there is none.
  bool TryProgressToNextState();
  // Wherever it stands by now: what was done to answer it may have put another in front.
  void Remove(const IGameInputState& answered);
  void AddNewInputState(platform::Ref<IGameInputState> state, bool isFirst);
  // What has to follow the current state at once. The current state itself may follow once more.
  void ExtendCurrentInputState(platform::Ref<IGameInputState> state);
  // Whatever else the run was waiting for, it is over.
  void ForceGameOver(bool didWin);

  // Head first.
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
