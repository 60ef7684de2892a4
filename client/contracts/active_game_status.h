#pragma once

#include <vector>

#include "engine/dto/game_dto.h"
#include "engine/dto/responses/response.h"
#include "engine/model/run/input_states.h"

namespace client {

// The run that is about to be opened.
struct ActiveGameStatus {
  // Takes the engine's answer that started the run or reported the open one.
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
