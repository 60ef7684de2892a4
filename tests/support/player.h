#pragma once

#include "robot/robot.h"

namespace robot {

// The robot in a test: what goes wrong as the game ends fails the test too.
struct Player : Robot {
  using Robot::Robot;
  ~Player() { EXPECT_NO_THROW(Quit()); }
};

}  // namespace robot
