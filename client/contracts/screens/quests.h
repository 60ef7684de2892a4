#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// Ends when the player has closed the window, even if it was open before the call.
platform::Task<> ShowQuestsWindow(ScenesController& scenes);
// Ends when the player has closed it.
platform::Task<> ShowAchievements(ScenesController& scenes);

}  // namespace client
