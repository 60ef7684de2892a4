// What is wrong with authored files, gathered into one report. Each line names a file and a line of it.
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
  // At the place that is being read or checked.
  void Add(std::string_view message) { AddAt(Place, message); }
  // The same problem is listed once, however often its template is used.
  void AddAt(std::string_view place, std::string_view message);
  void Include(const AssetError& error);
  // What the function throws becomes a problem.
  void Guard(FunctionRef<void()> function);

  const std::vector<std::string>& Lines() const { return _lines; }
  // Throws one AssetError that lists them all.
  void ThrowIfAny() const;

  std::string Place;  // "assets/scenes/lobby.yaml:12"

 private:
  void AddLine(std::string line);

  std::vector<std::string> _lines;
};

}  // namespace platform
