// The graphics of all scenes in the order in which they are drawn. Drawing and tapping both use this order.
#pragma once

#include <string_view>
#include <vector>

#include "platform/ui/canvas.h"
#include "platform/ui/graphic.h"

namespace platform {

// Valid until the tree changes.
struct ShownGraphic {
  platform::Graphic* Graphic;
  DrawState State;
  int Number;  // the position in the tree
};

// Fills the list with all graphics that are active, enabled and on a visible canvas, from back to front. If a camera is
// given, only its graphics are listed, even if it is off. The list is passed in, so that frames don't have to allocate
// a new one.
void ListGraphics(std::vector<ShownGraphic>& list, std::string_view camera = {});

// Those of these graphics that are not fully transparent and are at least partly on the screen and inside their masks,
// from back to front.
std::vector<ShownGraphic> VisibleGraphics();

}  // namespace platform
