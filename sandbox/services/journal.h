// What a simulated service was asked to do, in order, so that tests, the robot and people can see what would have left
// the device. One JSON object a line: {"call":"Log","line":"Quitting Application"}.
#pragma once

#include <fstream>
#include <initializer_list>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace sandbox {

class Journal {
 public:
  using Argument = std::pair<std::string_view, std::string_view>;

  // Appends to the file; without one, the lines are only kept.
  explicit Journal(const std::string& path = {});

  // For tests: these calls throw instead, as a broken service would.
  std::set<std::string, std::less<>> FailingCalls;

  void Write(std::string_view call, std::initializer_list<Argument> arguments = {});
  // Of this run of the program.
  std::vector<std::string> Lines() const;

 private:
  std::string _path;
  std::ofstream _file;
  std::streampos _start;            // of this run, in the file
  std::vector<std::string> _lines;  // only where there is no file, since they would add up for as long as the game runs
};

}  // namespace sandbox
