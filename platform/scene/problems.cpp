/*
 * Gathers error messages as single lines without repeats, so that checking can continue after an
 * error and ThrowIfAny can report them together.
 */
#include "platform/scene/problems.h"

#include <fmt/format.h>

#include <algorithm>
#include <sstream>

namespace platform {

void Problems::AddAt(std::string_view place, std::string_view message) {
  AddLine(fmt::format("{}: {}", place, message));
}

// The message may be a list joined by ThrowIfAny, so it is split again to compare line by line,
// and no place is added.
void Problems::Include(const AssetError& error) {
  std::istringstream report(error.Message());
  for (std::string line; std::getline(report, line);) AddLine(line);
}

void Problems::Guard(FunctionRef<void()> function) {
  try {
    function();
  } catch (const AssetError& error) {
    Include(error);
  } catch (const std::exception& error) {
    Add(error.what());
  }
}

void Problems::AddLine(std::string line) {
  if (std::ranges::count(_lines, line) == 0) _lines.push_back(std::move(line));
}

void Problems::ThrowIfAny() const {
  if (!_lines.empty()) throw AssetError(fmt::format("{}", fmt::join(_lines, "\n")));
}

}  // namespace platform
