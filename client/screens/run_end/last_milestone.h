// A scroll for a world that has been cleared, behind which the run is closed and the next begun. Its buttons count only
// if that fails: one tries again, or after a tutorial simply begins a run; the other leaves. No flow of the game opens
// it: they close the run without it.
#pragma once

#include "client/ui/windows/choice_popup.h"

namespace platform {
class Animator;
}

namespace client {

class IGameController;
class RunFinishedFlow;

struct LastMileStoneReachedModel {
  bool IsTutorial = false;
};

platform::Task<> ShowLastMileStoneReached(ScenesController& scenes, LastMileStoneReachedModel model = {});

class LastMileStoneReachedController final : public ChoicePopup {
 public:
  void Inject(RunFinishedFlow& runFinished, IGameController& gameController);
  platform::Task<> Converse(LastMileStoneReachedModel model);

  static void Describe(platform::Description<LastMileStoneReachedController>& type);

 private:
  enum Choice : std::size_t { PickANewHero, ContinuePlay, FinishTutorial };

  platform::Task<bool> TryShowRunFinished();

  platform::Weak<platform::Animator> _stateAnimator;

  platform::Ptr<RunFinishedFlow> _runFinished;
  platform::Ptr<IGameController> _gameController;
};

}  // namespace client
