// Starts runs and ends the active one. A start unloads the run's scene and most of the code that may have called it.
// After the call, such code may use only what belongs to the application.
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
  std::optional<engine::HeroType> Hero = {};  // if not set, the selected hero
  bool ToStartTournament = false;             // if the engine refuses it, a normal run starts
  bool IsRestartFromHeroCenterRestart = false;
  bool IsTournamentRestart = false;
  bool RestartSecondTutorialRun = false;
};

class IGameController {
 public:
  virtual ~IGameController() = default;

  // Both end when the new run is on the screen, or when it couldn't be started.
  virtual platform::Task<> StartNewTournament(bool toHandleGameOver, engine::HeroType hero) = 0;
  virtual platform::Task<> StartNewGame(NewGame game) = 0;
  // Returns nothing if it failed.
  virtual platform::Task<platform::Ref<engine::EndGameResponse>> HandleGameOver(
      bool isRestartFromHeroCenterRestart) = 0;
};

}  // namespace client
