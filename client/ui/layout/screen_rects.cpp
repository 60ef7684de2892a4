/*
 * Puts a node at a screen position, measures it there and shifts it by the amount that it sticks
 * out of an area. A separate test tells in which half of the plane a position lies.
 */
#include "client/ui/layout/screen_rects.h"

#include <algorithm>

#include "platform/device/window.h"
#include "platform/scene/node.h"
#include "platform/ui/layout.h"

namespace client {

bool IsOnLeftScreen(platform::Vector2 screenPosition) { return screenPosition.X < platform::ScreenFit::PlaneWidth / 2; }

void PlaceInside(platform::Node& node, platform::Vector2 screenPosition, const platform::Node& area,
                 platform::Vector2 margins) {
  node.SetActive(true);
  // The rectangle read below depends on the layout and the position, so activation, layout and the
  // first placing must come before it.
  platform::RebuildLayout(node);
  node.SetPosition(screenPosition);

  const platform::Rect rect = node.WorldRect();
  // Positive values mean that an edge is too far out. If the area ends at X 1080, the margin is 20
  // and the node ends at 1100, beyond.X is 40 and the node moves 40 to the left. Negative values
  // count as 0.
  const platform::Vector2 below = area.WorldRect().Min() + margins - rect.Min();
  const platform::Vector2 beyond = rect.Max() - area.WorldRect().Max() + margins;
  node.SetPosition(screenPosition + platform::Vector2{std::max(below.X, 0.f) - std::max(beyond.X, 0.f),
                                                      std::max(below.Y, 0.f) - std::max(beyond.Y, 0.f)});
}

}  // namespace client
