// Where taps would go at this moment. Making one walks the whole screen, so whoever asks about many points keeps it,
// but only for as long as nothing changes.
#pragma once

#include <vector>

#include "platform/ui/draw_order.h"

namespace platform {

class TapMap {
 public:
  TapMap();

  // The frontmost that takes taps there, whatever is locked.
  Ptr<Graphic> GraphicAt(Vector2 worldPoint) const;
  // Its node, unless an input lock keeps the pointer from it, or it has only just come up.
  Ptr<Node> HitAt(Vector2 worldPoint) const;
  // The nearest node from there upwards that has an enabled handler.
  Ptr<Node> TargetAt(Vector2 worldPoint) const;
  // Whether one within these orders takes the taps of the whole screen, as a popup's backdrop does.
  bool IsScreenCovered(int lowestOrder, int highestOrder) const;

 private:
  std::vector<ShownGraphic> _takers;
};

}  // namespace platform
