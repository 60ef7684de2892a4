#pragma once

#include "robot/robot.h"

namespace robot {

// The robot for tests. Errors while the game ends fail the test too.
struct Player : Robot {
  using Robot::Robot;
  ~Player() { EXPECT_NO_THROW(Quit()); }
};

}  // namespace robot
