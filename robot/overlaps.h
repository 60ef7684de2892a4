// Finds what lies over something that a player should see: a text, the picture of a thing, a button or a sign. It goes
// by what each of them paints, not by their rectangles.
#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "platform/drawing/geometry.h"

namespace robot {

struct Overlap {
  struct Party {
    std::string Path;  // "StageEndMap/screens/page/next"
    std::string Look;  // its words, or its picture's name
    platform::Rect Place;
  };

  Party Below;
  Party Above;   // the screen, for what lies beyond its edge
  float Hidden;  // that part of what lies below

  std::string ToString() const;
};

// On the screen now.
std::vector<Overlap> FindOverlaps();

// What flies past hides things only for a moment. This tells once of all that has come to rest.
class OverlapWatch {
 public:
  using Report = std::function<void(const std::vector<Overlap>&)>;

  explicit OverlapWatch(Report report) : _report(std::move(report)) {}

  // After each frame. It looks at some of them.
  void Look();

 private:
  using Paths = std::pair<std::string, std::string>;

  struct Sighting {
    Overlap What;
    int Looks = 1;
  };

  Report _report;
  int _frames = 0;
  std::map<Paths, Sighting> _sightings;
  std::set<Paths> _told;
};

}  // namespace robot
