// May be used only during a run.
#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// Explains the loot goblin and shows its rewards. It replaces a symbol's usual information. Ends when the popup is
// closed.
platform::Task<> ShowGoblinExplanation(ScenesController& scenes);

}  // namespace client
