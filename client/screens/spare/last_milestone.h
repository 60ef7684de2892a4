// A page for a completed world. While it is open, the run is ended and the next one started. Its buttons are needed
// only if that fails: one tries again, or starts a normal run after the tutorial; the other leaves. So far the game
// never opens it, because runs end without it.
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
  struct Needs {
    RunFinishedFlow& RunFinished;
    IGameController& Runs;
  };
  void Inject(const Needs& needs) { _needs = needs; }
  platform::Task<> Converse(LastMileStoneReachedModel model);

  static void Describe(platform::Description<LastMileStoneReachedController>& type);

 private:
  enum Choice : std::size_t { PickANewHero, ContinuePlay, FinishTutorial };

  platform::Task<bool> TryShowRunFinished();

  platform::Weak<platform::Animator> _stateAnimator;

  platform::Late<Needs> _needs;
};

}  // namespace client
