#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// Asks the player what they think of the game, unless they have been asked before.
platform::Task<> TryShowRateUs(ScenesController& scenes);

}  // namespace client
