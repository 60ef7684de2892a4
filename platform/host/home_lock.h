#pragma once

#include <string>

namespace platform {

// Keeps a second game out of a home, whose saves the two would overwrite in turn. It ends with its process, however
// that ends.
class HomeLock {
 public:
  // Makes the folder if it is missing. Throws, in words for the player, if it is in use or cannot be written to.
  explicit HomeLock(const std::string& home);
  HomeLock(const HomeLock&) = delete;
  ~HomeLock();

 private:
  int _file;
};

}  // namespace platform
