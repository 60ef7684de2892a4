#pragma once

#include <functional>
#include <string>
#include <vector>

namespace endurance {

// Copies a home each time before a file in it is replaced, and once more at the end. Each copy is what the player would
// have if the game were killed at that moment, with the new file still beside the old one. Only one object of this
// class may exist at a time.
class Moments {
 public:
  Moments(std::string home, std::string folder);
  Moments(const Moments&) = delete;
  ~Moments();

  void Take();

  // Returns the paths of the copies, oldest first.
  static std::vector<std::string> In(const std::string& folder);

 private:
  std::string _home;
  std::string _folder;
  int _count = 0;
};

}  // namespace endurance
