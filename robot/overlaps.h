// Finds graphics that cover something the player should see: a text, the picture of a thing, a button or a sign. It
// compares what they paint, not their rectangles.
#pragma once

#include <string>
#include <vector>

#include "platform/drawing/geometry.h"

namespace robot {

struct Overlap {
  struct Party {
    std::string Path;  // such as "StageEndMap/screens/page/celebration"
    std::string Look;  // its text, or the name of its picture
    platform::Rect Place;
  };

  Party Below;
  Party Above;   // the screen, if the lower one lies beyond its edge
  float Hidden;  // the share of the lower one that is hidden

  std::string ToString() const;
};

// Looks at the screen as it is now.
std::vector<Overlap> FindOverlaps();

}  // namespace robot
