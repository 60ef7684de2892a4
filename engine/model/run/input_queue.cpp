/*
 * Edits the vector that holds the run's open questions, where index 0 is the current one, so the
 * methods differ mainly in the position they touch.
 */
#include "engine/model/run/input_queue.h"

#include "engine/model/run/input_states.h"
#include "platform/core/description.h"

namespace engine {

bool PlayerInputState::TryProgressToNextState() {
  if (_states.empty()) return false;
  _states.erase(_states.begin());
  return true;
}

void PlayerInputState::Remove(const IGameInputState& answered) {
  // Compares addresses, so a copy with equal contents is not found and the queue stays as it is.
  const auto found = std::ranges::find(_states, &answered, &platform::Ref<IGameInputState>::Get);
  if (found != _states.end()) _states.erase(found);
}

void PlayerInputState::AddNewInputState(platform::Ref<IGameInputState> state, bool isFirst) {
  _states.insert(isFirst ? _states.begin() : _states.end(), std::move(state));
}

void PlayerInputState::ExtendCurrentInputState(platform::Ref<IGameInputState> state) {
  // With [A, B], adding C gives [A, C, B]. An empty queue has no position 1, so C goes to position
  // 0.
  _states.insert(_states.begin() + (_states.empty() ? 0 : 1), std::move(state));
}

void PlayerInputState::ForceGameOver(bool didWin) {
  const auto gameOver = platform::Make<GameOverInputState>();
  gameOver->DidWin = didWin;
  // Drops all waiting states, so the game over state is the only one left.
  _states.assign({gameOver});
}

void PlayerInputState::Describe(platform::Description<PlayerInputState>& type) {
  type.Named("Varnhold.Core.Data.Game.PlayerInputState", "Varnhold.Core.Data")
      .Member<&PlayerInputState::_states>("_states");
}

}  // namespace engine
