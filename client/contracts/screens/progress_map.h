#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// Shows the rewards of each player level. Ends when the map is visible.
platform::Task<> ShowPlayerProgressMap(ScenesController& scenes);
// Shows the rewards for returning on later days. Ends when the popup is closed.
platform::Task<> ShowRetentionMilestoneReward(ScenesController& scenes);

}  // namespace client
