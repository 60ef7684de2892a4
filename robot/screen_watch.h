// Watches the game while it is played, and reports things that are covered (overlaps.h) and texts that can't be read
// (legibility.h).
#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "platform/drawing/geometry.h"

namespace robot {

// Reports each fault once, and only when it stands still, because things that fly past hide others for a moment, and
// things that grow are small at first.
class ScreenWatch {
 public:
  using Report = std::function<void(const std::vector<std::string>& faults)>;

  explicit ScreenWatch(Report report) : _report(std::move(report)) {}

  // To be called after each frame. Only some frames are checked.
  void Look();

 private:
  struct Sighting {
    std::vector<platform::Rect> Places;
    int Looks;
  };

  bool HasComeToRest(const std::string& fault, std::vector<platform::Rect> places);

  Report _report;
  int _frames = 0;
  std::map<std::string, Sighting> _before, _sightings;  // of the last check and of this one
  std::set<std::string> _told;
};

}  // namespace robot
