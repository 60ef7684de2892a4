#pragma once

#include <functional>
#include <string>
#include <vector>

namespace endurance {

// Copies a home each time that a file in it is about to be replaced, and once more in the end: each copy is what a kill
// at that moment leaves, with the new file still lying beside the old one. One at a time.
class Moments {
 public:
  Moments(std::string home, std::string folder);
  Moments(const Moments&) = delete;
  ~Moments();

  void Take();

  // The homes, in order.
  static std::vector<std::string> In(const std::string& folder);

 private:
  std::string _home;
  std::string _folder;
  int _count = 0;
};

}  // namespace endurance
