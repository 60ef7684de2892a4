#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// Explains the booster that increases the player's rewards. Ends when the popup is closed.
platform::Task<> ShowBoosterPopup(ScenesController& scenes);

}  // namespace client
