/*
 * Turns each line of a script into a call on the robot, or on Autoplay for longer stretches of
 * play. RunScript splits off the first word, and RunCommand chooses by that word and by what the
 * rest holds. The first error ends the script, and is thrown on with the number and text of its
 * line.
 */
#include "robot/script.h"

#include <fmt/format.h>

#include <iostream>
#include <sstream>

#include "robot/autoplay.h"
#include "robot/robot.h"
#include "robot/sight.h"

namespace robot {

namespace {

// Empty if the text contains anything but numbers.
std::vector<float> NumbersIn(const std::string& text) {
  std::vector<float> numbers;
  std::istringstream stream(text);
  // Reads until the end of the text: "540 960" gives two numbers, "3 spins" none. A space at the
  // end would make one more read fail, which is why RunScript cuts it off.
  for (float number = 0; !stream.eof(); numbers.push_back(number)) {
    if (!(stream >> number)) return {};
  }
  return numbers;
}

void RunCommand(Robot& robot, const std::string& command, const std::string& rest, std::ostream& out) {
  const std::vector<float> numbers = NumbersIn(rest);
  // The order matters: two numbers are a point, while "tap 5" falls through to the next line and
  // looks for the text 5.
  if (command == "tap" && numbers.size() == 2) return robot.Tap({numbers[0], numbers[1]});
  if (command == "tap" && !rest.empty()) return robot.Tap(Translated(rest));
  if (command == "open" && !rest.empty()) return robot.OpenTab(Translated(rest));
  if (command == "drag" && numbers.size() == 4) return robot.Drag({numbers[0], numbers[1]}, {numbers[2], numbers[3]});
  if (command == "hold" && numbers.size() == 2) return robot.Hold({numbers[0], numbers[1]});
  if (command == "type") return robot.Type(rest);
  if (command == "back") return robot.Press(platform::Key::Back);
  if (command == "wait" && numbers.size() == 1) return robot.Wait(numbers[0]);
  if (command == "until" && !rest.empty()) return robot.Until(Translated(rest));
  if (command == "play" && rest.starts_with("until ")) {
    const std::string name = rest.substr(6);
    // Translated anew at each test, because it prefers a translation that is visible at that
    // moment.
    return Autoplay(robot).Until([&] { return robot.IsOpen(name) || IsVisible(Translated(name)); });
  }
  if (command == "play" && numbers.size() == 1) return Autoplay(robot).Spins(static_cast<int>(numbers[0]));
  if (command == "shot" && !rest.empty()) return robot.Shot(rest);
  if (command == "skip" && numbers.size() == 1) return robot.Skip(numbers[0]);
  if (command == "pause") return robot.Pause();
  if (command == "resume") return robot.Resume();
  if (command == "quit") return robot.Quit();
  // Known commands with unfit arguments also end here, such as "wait" without a number.
  if (command != "see") throw Failure("The commands are:\n" + std::string(CommandsHelp));
  out << (robot.HasEnded() ? "The game has ended\n" : DescribeScreen()) << std::flush;
}

}  // namespace

void RunScript(Robot& robot, std::istream& script, std::ostream& out) {
  int number = 0;
  for (std::string line; std::getline(script, line);) {
    ++number;
    // In a blank line nothing is found, and npos + 1 is 0, so the whole line is erased.
    line.erase(line.find_last_not_of(" \t\r") + 1);
    std::istringstream words(line);
    std::string command, rest;
    if (!(words >> command) || command.starts_with('#')) continue;
    // Keeps the spaces between the words. Without further words, rest stays empty.
    std::getline(words >> std::ws, rest);
    try {
      RunCommand(robot, command, rest, out);
    } catch (const platform::Exception& error) {
      throw Failure(fmt::format("line {}, \"{}\": {}", number, line, error.Message()));
    }
  }
}

}  // namespace robot
