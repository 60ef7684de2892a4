// A scroll for a world that has been cleared, behind which the run is closed and the next begun. Its buttons count only
// if that fails: one tries again, the other leaves. No flow of the game opens it: they close the run without it.
#pragma once

#include "client/ui/windows/choice_popup.h"

namespace client {

class RunFinishedFlow;

platform::Task<> ShowLastMileStoneReached(ScenesController& scenes);

class LastMileStoneReachedController final : public ChoicePopup {
 public:
  void Inject(RunFinishedFlow& runFinished) { _runFinished = runFinished; }
  platform::Task<> Converse();

 private:
  platform::Task<bool> TryShowRunFinished();

  platform::Ptr<RunFinishedFlow> _runFinished;
};

}  // namespace client
