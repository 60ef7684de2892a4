/*
 * Tries to close the run, and after a failure lets the player choose between another try and
 * leaving.
 */
#include "client/screens/run_end/last_milestone.h"

#include "client/screens/run_end/run_finished_flow.h"
#include "client/utils/logs/crashlytics_bridge.h"

namespace client {

platform::Task<> ShowLastMileStoneReached(ScenesController& scenes) {
  return ShowChoicePopup<LastMileStoneReachedController>(scenes, SceneConsts::LastMilestoneReached);
}

platform::Task<> LastMileStoneReachedController::Converse() {
  // Choices are button indices; one other than this leads to another try.
  constexpr std::size_t ContinuePlay = 1;
  while (!co_await TryShowRunFinished()) {
    if (co_await NextChoice() == ContinuePlay) break;
  }
}

platform::Task<bool> LastMileStoneReachedController::TryShowRunFinished() {
  try {
    co_await _runFinished->ShowRunFinished();
    co_return true;
  } catch (const std::exception& error) {
    // With the popup destroyed nobody could choose any more, so the exception ends Converse
    // instead of being logged.
    if (IsDestroyed()) throw;
    CrashlyticsBridge::LogException(error);
  }
  co_return false;
}

}  // namespace client
