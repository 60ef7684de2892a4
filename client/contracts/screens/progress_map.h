#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// What each of the player's levels brings. Ends when it is shown.
platform::Task<> ShowPlayerProgressMap(ScenesController& scenes);
// The rewards for coming back on later days. Ends when the player has closed it.
platform::Task<> ShowRetentionMilestoneReward(ScenesController& scenes);

}  // namespace client
