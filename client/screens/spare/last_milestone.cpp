/*
 * Opens a popup that finishes the run, and tries again for as long as that fails and the player
 * asks for it. TryShowRunFinished turns a failure into false, which makes Converse wait for a
 * button.
 */
#include "client/screens/spare/last_milestone.h"

#include "client/contracts/run/game_controller.h"
#include "client/screens/run_end/run_finished_flow.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"

namespace client {

platform::Task<> ShowLastMileStoneReached(ScenesController& scenes, LastMileStoneReachedModel model) {
  return ShowChoicePopup<LastMileStoneReachedController>(scenes, "LastMilestoneReached", model);
}

void LastMileStoneReachedController::Describe(platform::Description<LastMileStoneReachedController>& type) {
  type.Base<ChoicePopup>().Members<&LastMileStoneReachedController::_stateAnimator>();
}

platform::Task<> LastMileStoneReachedController::Converse(LastMileStoneReachedModel model) {
  _stateAnimator->SetInteger("ScreenState", model.IsTutorial ? 1 : 0);
  while (!co_await TryShowRunFinished()) {
    const std::size_t choice = co_await NextChoice();
    // PickANewHero goes round the loop to try again. FinishTutorial first starts a new game and
    // then leaves, like the remaining choice.
    if (choice == FinishTutorial) co_await _needs->Runs.StartNewGame({.ToHandleGameOver = true});
    if (choice != PickANewHero) co_return;
  }
}

platform::Task<bool> LastMileStoneReachedController::TryShowRunFinished() {
  try {
    co_await _needs->RunFinished.ShowRunFinished();
    co_return true;
  } catch (const std::exception& error) {
    // Once the popup is destroyed, the error must leave Converse as well, or the loop would wait
    // for a button that no longer exists.
    if (IsDestroyed()) throw;
    CrashlyticsBridge::LogException(error);
  }
  co_return false;
}

}  // namespace client
