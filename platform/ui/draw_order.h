// The graphics of all scenes in the order in which they lie on the screen. Drawing and tapping both go by it.
#pragma once

#include <string_view>
#include <vector>

#include "platform/ui/canvas.h"
#include "platform/ui/graphic.h"

namespace platform {

// Good until the tree next changes.
struct ShownGraphic {
  platform::Graphic* Graphic;
  DrawState State;
  int Number;  // in the order of the tree
};

// Back to front: all that are active, enabled and on a canvas that is shown. With a camera's name, only that camera's,
// even while it is off. The list is filled anew, so that a frame need not allocate one.
void ListGraphics(std::vector<ShownGraphic>& list, std::string_view camera = {});

// Back to front: those of them that have some opacity, and some part on the screen and inside their masks.
std::vector<ShownGraphic> VisibleGraphics();

}  // namespace platform
