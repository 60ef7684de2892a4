#pragma once

#include "platform/async/task.h"

namespace client {

class ScenesController;

// The tab of the season and the quests, on the season's page. Ends when it is shown.
platform::Task<> ShowSeasonPass(ScenesController& scenes);

}  // namespace client
