// A run ends once, though much can end it: its last spin or stage, the menu, another hero, its race's result, or a race
// whose day has passed. Whoever comes first takes its end, and with it the way to the next run; the others find it
// taken, and leave the player there.
#pragma once

#include "client/utils/data/shared_resource_access.h"

namespace client {

class RunEnd {
 public:
  // Empty if somebody has it. Held until the next run is on the screen, so that a run whose end fails can be ended
  // again.
  platform::Hold Take() { return IsTaken() ? platform::Hold() : _taken.Acquire(); }
  bool IsTaken() const { return _taken.IsUsed(); }

 private:
  SharedResourceAccess _taken;
};

}  // namespace client
