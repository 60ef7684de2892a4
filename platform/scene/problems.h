// Collects the errors in files that people write. Each line names a file and the line in it.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/core/exception.h"
#include "platform/core/function_ref.h"

namespace platform {

class AssetError : public Exception {
 public:
  using Exception::Exception;
};

class Problems {
 public:
  // Adds a problem for the place that is being read or checked.
  void Add(std::string_view message) { AddAt(Place, message); }
  // The same problem is listed only once, even if its template is used several times.
  void AddAt(std::string_view place, std::string_view message);
  void Include(const AssetError& error);
  // If the function throws, the exception is added as a problem.
  void Guard(FunctionRef<void()> function);

  const std::vector<std::string>& Lines() const { return _lines; }
  // Throws one AssetError that lists all problems.
  void ThrowIfAny() const;

  std::string Place;  // "assets/scenes/lobby.yaml:12"

 private:
  void AddLine(std::string line);

  std::vector<std::string> _lines;
};

}  // namespace platform
