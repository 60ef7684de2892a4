// Looks on while somebody plays, and tells of what lies over something that should be seen, and of words that can't be
// read: overlaps.h and legibility.h.
#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "platform/drawing/geometry.h"

namespace robot {

// What flies past hides things only for a moment, and what grows begins small. This tells once of each fault that has
// come to rest.
class ScreenWatch {
 public:
  using Report = std::function<void(const std::vector<std::string>& faults)>;

  explicit ScreenWatch(Report report) : _report(std::move(report)) {}

  // After each frame. It looks at some of them.
  void Look();

 private:
  struct Sighting {
    std::vector<platform::Rect> Places;
    int Looks;
  };

  bool HasComeToRest(const std::string& fault, std::vector<platform::Rect> places);

  Report _report;
  int _frames = 0;
  std::map<std::string, Sighting> _before, _sightings;  // in the last look, and in this one
  std::set<std::string> _told;
};

}  // namespace robot
