#pragma once

#include "platform/async/task.h"

namespace client {

// Announces that a loot goblin has joined the run. It must be played when nothing covers the board.
class IGoblinArrival {
 public:
  virtual ~IGoblinArrival() = default;
  virtual platform::Task<> Play() = 0;
};

}  // namespace client
