#pragma once

#include "platform/async/task.h"

namespace client {

// Announces a loot goblin who has joined the run. It is played when nothing else is on the screen.
class IGoblinArrival {
 public:
  virtual ~IGoblinArrival() = default;
  virtual platform::Task<> Play() = 0;
};

}  // namespace client
