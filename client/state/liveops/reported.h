#pragma once

#include "platform/async/task.h"

namespace client {

// Ends with the work, whose failure goes to crash reporting and no further. The game's end is no failure.
platform::Task<> ReportingFailure(platform::Task<> work);

}  // namespace client
