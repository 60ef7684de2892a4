#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// What the player's streak of days has earned. Ends when they have closed it.
platform::Task<> ShowConsecutiveLoginPopUp(ScenesController& scenes);

}  // namespace client
