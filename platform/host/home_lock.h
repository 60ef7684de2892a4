#pragma once

#include <string>

namespace platform {

// Locks the folder with the game's data, so that a second game cannot use it. Otherwise the two would overwrite each
// other's saves. The lock ends with the process, even after a crash.
class HomeLock {
 public:
  // Creates the folder if it is missing. If the folder is in use or cannot be written, throws an exception whose
  // message is written for players.
  explicit HomeLock(const std::string& home);
  HomeLock(const HomeLock&) = delete;
  ~HomeLock();

 private:
  int _file;
};

}  // namespace platform
