// Places tooltips and similar nodes so that they are completely visible.
#pragma once

#include "platform/drawing/geometry.h"

namespace platform {
class Node;
}

namespace client {

bool IsOnLeftScreen(platform::Vector2 screenPosition);

// Activates the node, calculates its layout and puts its pivot at that position. If necessary, moves it away from the
// edges of `area`, so that the margins stay free. If the node is too large, it extends beyond both sides.
void PlaceInside(platform::Node& node, platform::Vector2 screenPosition, const platform::Node& area,
                 platform::Vector2 margins);

}  // namespace client
