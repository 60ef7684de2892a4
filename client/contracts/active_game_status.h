#pragma once

#include <vector>

#include "engine/dto/game_dto.h"
#include "engine/dto/responses/response.h"
#include "engine/model/run/input_states.h"

namespace client {

// The run that the run's scene is about to open.
struct ActiveGameStatus {
  // From the answer that has started the run or told of it.
  static ActiveGameStatus Of(const engine::RunView& answer, bool didStartFromAppLaunch, bool isTournamentRestart) {
    const auto& events = answer.Events.Items();
    return {answer.Game, answer.InputState, {events.begin(), events.end()}, didStartFromAppLaunch, isTournamentRestart};
  }

  platform::Ref<const engine::GameDTO> ActiveGame;
  platform::Ref<engine::IGameInputState> GameState;
  std::vector<platform::Ref<const engine::IGameEvent>> Events;
  bool DidStartFromAppLaunch = false;
  bool IsTournamentRestart = false;
};

}  // namespace client
