// Stands on the board when the run can't go on: templates/run/stopped_notice.yaml. The menu and the tabs stay within
// reach.
#pragma once

#include "client/ui/windows/task_window.h"

namespace client {

class RunStoppedNotice final : public TaskWindow {
 public:
  // Ends with a fresh start of the game, which leaves nothing as it was but the save.
  platform::Task<> AskToPlayOn();
};

}  // namespace client
