// How anybody starts a run or ends the active one. A start unloads the run's scene, and with it most callers: they go
// on afterwards only with what belongs to the application.
#pragma once

#include <optional>

#include "engine/model/enumerations/run_types.h"
#include "platform/async/task.h"

namespace engine {
struct EndGameResponse;
}

namespace client {

struct NewGame {
  bool ToHandleGameOver = false;              // ends the active run first
  std::optional<engine::HeroType> Hero = {};  // or else the selected one
  bool ToStartTournament = false;             // a refusal starts a normal run
  bool IsRestartFromHeroCenterRestart = false;
  bool IsTournamentRestart = false;
  bool RestartSecondTutorialRun = false;
};

class IGameController {
 public:
  virtual ~IGameController() = default;

  // These two end when the new run is on the screen, or could not be started.
  virtual platform::Task<> StartNewTournament(bool toHandleGameOver, engine::HeroType hero) = 0;
  virtual platform::Task<> StartNewGame(NewGame game) = 0;
  // Absent when it failed.
  virtual platform::Task<platform::Ref<engine::EndGameResponse>> HandleGameOver(
      bool isRestartFromHeroCenterRestart) = 0;
};

}  // namespace client
