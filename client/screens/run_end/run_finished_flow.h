// Everything between the end of a run and the start of the next: the last screen, what a victory has unlocked, an
// invitation to the tournament, and the player's choice where to go. When either function ends, the run's scene has
// closed.
#pragma once

#include "client/contracts/screens/run_destination.h"
#include "client/screens/run_end/run_ended_model.h"
#include "client/ui/scenes/navigation_tab.h"
#include "platform/async/task.h"

namespace client {

class IDelayedHeroLevelUpCoordinator;
class IGameController;
class RunEnd;
class ScenesControllerTransitionContext;
class TournamentContext;
class UnlockProgressionRepository;

class RunFinishedFlow {
 public:
  struct Needs {
    const RunEndedModelFactory& EndModels;
    const GameDataController& GameData;
    const VarnholdResourceProvider& Resources;
    const UnlockProgressionRepository& Unlocks;
    ScenesController& Scenes;
    IGameController& Runs;
    TournamentContext& Tournament;
    ScenesControllerTransitionContext& Transition;
    IDelayedHeroLevelUpCoordinator& LevelUps;
    NavigationTabs Tabs;
    RunEnd& End;
  };
  explicit RunFinishedFlow(const Needs& needs) : _needs(needs) {}

  // To be called when all stages have been completed.
  platform::Task<> ShowRunFinished();
  // To be called when the run is lost and the player doesn't continue it.
  platform::Task<> HandleNormalGame();

 private:
  platform::Task<> ShowUnlocks();
  platform::Task<> MoveOn(WorldClearedResponseType destination);

  const Needs _needs;
};

}  // namespace client
