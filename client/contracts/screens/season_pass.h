#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// Opens the tab with the season and the quests. Ends when it is visible.
platform::Task<> ShowSeasonPass(ScenesController& scenes);

}  // namespace client
