#pragma once

#include "platform/async/task.h"

namespace client {

// Waits for `work`, and reports its failure instead of throwing. If the game ends meanwhile, that isn't reported.
platform::Task<> ReportingFailure(platform::Task<> work);

}  // namespace client
