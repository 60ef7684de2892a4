/*
 * Registers a one-time announcement of the stage's modifiers when a run opens between two stages,
 * and withdraws it on disposal.
 */
#include "client/run/stage/stage_reminder.h"

#include "client/contracts/screens/stage_modifiers.h"
#include "client/integration/mirrors/game_data.h"
#include "engine/model/run/input_states.h"

namespace client {

using namespace platform;

namespace {

class StageDifficultyModifierImmediateNotification final : public IImmediateNotification {
 public:
  Task<bool> Handle(ScenesController& scenes, InputState nextInputState) override {
    // Without a spin on offer nothing is shown, and the answer false tells the caller so.
    if (!nextInputState.Value().As<engine::PreSpinInputState>()) co_return false;
    co_await ShowStageModifiersPopup(scenes);
    co_return true;
  }
};

}  // namespace

void StageReminder::Initialize() {
  if (!_needs.GameData.IsBetweenStages()) return;
  _notification = Make<StageDifficultyModifierImmediateNotification>();
  _needs.Notifications.AddImmediateNotification(_notification);
}

void StageReminder::Dispose() {
  // The reference is empty if Initialize found the run in the middle of a stage.
  if (_notification) _needs.Notifications.RemoveImmediateNotification(_notification);
}

}  // namespace client
