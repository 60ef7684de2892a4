#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

struct HeroCenterModel {
  bool ShowNavBar = true;  // if false, the player can leave only by starting a run
};

// Lets the player choose a hero. Ends when the screen has closed.
platform::Task<> ShowHeroCenterUntilClose(ScenesController& scenes, HeroCenterModel model);

}  // namespace client
