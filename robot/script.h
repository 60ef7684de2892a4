// Runs the robot's commands from a text with one command a line. Empty lines and those that begin with # are skipped.
#pragma once

#include <iosfwd>
#include <string_view>

namespace robot {

class Robot;

constexpr std::string_view CommandsHelp = R"(  tap WORDS       a visible text or a node's name
  open TAB        such as Shop, also while a run has folded them away
  tap X Y         on the plane: 1080 wide, y up
  hold X Y        a long press
  drag X Y X Y
  type TEXT
  back            the phone's way back
  wait SECONDS
  until WORDS     waits for a visible text
  play N          so many spins, with whatever lies between
  play until NAME until that scene or text is there, such as EndRunScreen
  see             prints the open scenes, the texts and what can be tapped
  shot FILE       saves a picture
  skip HOURS      moves the wall clock
  pause, resume, quit
)";

// Throws a Failure that names the line.
void RunScript(Robot& robot, std::istream& script, std::ostream& out);

}  // namespace robot
