#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// Tells of the player's booster of rewards. Ends when it is closed.
platform::Task<> ShowBoosterPopup(ScenesController& scenes);

}  // namespace client
