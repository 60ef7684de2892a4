#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

struct HeroCenterModel {
  bool ShowNavBar = true;  // without it, the only way out is to play
};

// Where the player chooses whom to play. Ends when it has closed.
platform::Task<> ShowHeroCenterUntilClose(ScenesController& scenes, HeroCenterModel model);

}  // namespace client
