// Finds what lies over something that a player should see: a text, the picture of a thing, a button or a sign. It goes
// by what each of them paints, not by their rectangles.
#pragma once

#include <string>
#include <vector>

#include "platform/drawing/geometry.h"

namespace robot {

struct Overlap {
  struct Party {
    std::string Path;  // "StageEndMap/screens/page/celebration"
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

}  // namespace robot
