// The languages that the player has set for the system.
#pragma once

#include <string>
#include <vector>

namespace platform {

// There is one for each application. Only the host of a window sets it, so that a robot sees the same texts on all
// machines.
struct SystemLanguages {
  static SystemLanguages Ask();

  std::vector<std::string> Codes;  // such as "es", the favourite first
};

}  // namespace platform
