#include "platform/scene/problems.h"

#include <fmt/format.h>

#include <algorithm>

namespace platform {

void Problems::AddAt(std::string_view place, std::string_view message) {
  std::string line = fmt::format("{}: {}", place, message);
  if (std::ranges::count(_lines, line) == 0) _lines.push_back(std::move(line));
}

void Problems::ThrowIfAny() const {
  if (!_lines.empty()) throw AssetError(fmt::format("{}", fmt::join(_lines, "\n")));
}

}  // namespace platform
