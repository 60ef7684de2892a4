#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// Shows the daily gifts of the week and lets the player claim today's. Ends when the popup is closed.
platform::Task<> ShowDailyReward(ScenesController& scenes);

}  // namespace client
