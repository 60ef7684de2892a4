// Records all calls to the simulated services, so that tests, the robot and people can see what would have been sent
// from the device. Each line is one JSON object: {"call":"Log","line":"Quitting Application"}.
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

  // Appends to the file. Without a file, the lines are only kept in memory.
  explicit Journal(const std::string& path = {});

  // For tests: calls with these names throw, like those of a broken service.
  std::set<std::string, std::less<>> FailingCalls;

  void Write(std::string_view call, std::initializer_list<Argument> arguments = {});
  // The lines since the program started.
  std::vector<std::string> Lines() const;

 private:
  std::string _path;
  std::ofstream _file;
  std::streampos _start;            // the position in the file at which this start of the program begins
  std::vector<std::string> _lines;  // only used without a file, because the lines would need more and more memory
};

}  // namespace sandbox
