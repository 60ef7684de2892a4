#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// The week's daily gifts, of which today's can be claimed there. Ends when the player has closed it.
platform::Task<> ShowDailyReward(ScenesController& scenes);

}  // namespace client
