// Placing tooltips and their like so that all of them can be seen.
#pragma once

#include "platform/drawing/geometry.h"

namespace platform {
class Node;
}

namespace client {

bool IsOnLeftScreen(platform::Vector2 screenPosition);

// Activates the node, lays it out and puts its pivot at that position, moved just enough to stay the margins away from
// the edges of `area`. One that is too large for that sticks out on both sides.
void PlaceInside(platform::Node& node, platform::Vector2 screenPosition, const platform::Node& area,
                 platform::Vector2 margins);

}  // namespace client
