// From the end of one run to the start of the next: the closing screen, what a victory has unlocked, an invitation to
// the tournament, and the place where the player wants to go. The run's scene has closed when either flow ends.
#pragma once

#include "client/contracts/screens/run_destination.h"
#include "client/screens/run_end/run_ended_model.h"
#include "client/ui/scenes/navigation_tab.h"
#include "platform/async/task.h"

namespace client {

class IDelayedHeroLevelUpCoordinator;
class IGameController;
class IWelcomeGift;
class RunEnd;
class ScenesControllerTransitionContext;
class TournamentContext;
class UnlockProgressionRepository;

class RunFinishedFlow {
 public:
  struct Needs {
    const RunEndedModelFactory& Models;
    const GameDataController& GameData;
    const VarnholdResourceProvider& Resources;
    const UnlockProgressionRepository& Unlocks;
    ScenesController& Scenes;
    IGameController& Runs;
    TournamentContext& Tournament;
    ScenesControllerTransitionContext& Transition;
    IDelayedHeroLevelUpCoordinator& LevelUps;
    NavigationTabs Tabs;
    platform::Ptr<IWelcomeGift> WelcomeGift;
    RunEnd& End;  // the last, because whatever may be left out behind it would be
  };

  explicit RunFinishedFlow(const Needs& needs) : _needs(needs) {}

  // When every stage has been cleared.
  platform::Task<> ShowRunFinished();
  // When the game is over, and the player doesn't go on.
  platform::Task<> HandleNormalGame();

 private:
  platform::Task<> ShowUnlocks();
  platform::Task<> MoveOn(WorldClearedResponseType destination);

  const Needs _needs;
};

}  // namespace client
