// Only within a run.
#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// What the loot goblin is and carries, in place of a symbol's usual information. Until that is closed.
platform::Task<> ShowGoblinExplanation(ScenesController& scenes);

}  // namespace client
