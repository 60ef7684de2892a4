// Finds out where taps would go at this moment. Creating it visits all graphics on the screen. So keep it if you check
// several points, but only while nothing changes.
#pragma once

#include <vector>

#include "platform/ui/draw_order.h"

namespace platform {

class TapMap {
 public:
  TapMap();

  // Returns the frontmost graphic that receives taps at this point. Input locks are ignored.
  Ptr<Graphic> GraphicAt(Vector2 worldPoint) const;
  // Returns the node of that graphic. Returns nothing if an input lock applies to it, or if it has only just appeared.
  Ptr<Node> HitAt(Vector2 worldPoint) const;
  // Returns the nearest node with an enabled handler, starting at that node and going upwards.
  Ptr<Node> TargetAt(Vector2 worldPoint) const;
  // Whether a graphic within these orders receives the taps of the whole screen, like the backdrop of a popup.
  bool IsScreenCovered(int lowestOrder, int highestOrder) const;

 private:
  std::vector<ShownGraphic> _takers;
};

}  // namespace platform
