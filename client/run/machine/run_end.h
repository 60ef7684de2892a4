// Makes sure that a run ends only once. Many things can end it: its last spin or stage, the menu, a change of the hero,
// the result of its tournament, or a tournament whose day has passed. The first one takes the run's end and starts the
// next run. The others see that it is taken, and do nothing.
#pragma once

#include "client/utils/data/shared_resource_access.h"

namespace client {

class RunEnd {
 public:
  // Returns an empty hold if the end is taken already. Keep the hold until the next run is on the screen. If ending the
  // run fails, the hold is released, and the run can be ended again.
  platform::Hold Take() { return IsTaken() ? platform::Hold() : _taken.Acquire(); }
  bool IsTaken() const { return _taken.IsUsed(); }

 private:
  SharedResourceAccess _taken;
};

}  // namespace client
