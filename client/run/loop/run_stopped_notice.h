// A notice on the board that tells the player that the run can't go on: templates/run/stopped_notice.yaml. The menu and
// the tabs can still be used.
#pragma once

#include "client/ui/windows/task_window.h"

namespace client {

class RunStoppedNotice final : public TaskWindow {
 public:
  // Waits for the player's answer, and then restarts the game. Only what is saved remains.
  platform::Task<> AskToPlayOn();
};

}  // namespace client
