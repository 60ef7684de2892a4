// The languages in which the player wants their system to speak.
#pragma once

#include <string>
#include <vector>

namespace platform {

// One for each application. Only a window's host fills it in, so a robot reads the same words on every machine.
struct SystemLanguages {
  static SystemLanguages Ask();

  std::vector<std::string> Codes;  // such as "es", the favourite first
};

}  // namespace platform
