// Functions that find an item's position in a list and scroll to it.
#pragma once

#include "platform/async/task.h"
#include "platform/drawing/geometry.h"

namespace platform {
class Node;
class ScrollView;
}  // namespace platform

namespace client {

// The rectangles use the mask's own coordinates.

// True if a corner or the centre is inside. An item that only crosses the area with its sides doesn't count.
bool IsImageVisibleWithinMask(const platform::Node& toCheck, const platform::Node& mask,
                              const platform::Rect& maskRect);
bool IsOutSideRectAreaVertically(const platform::Node& toCheck, const platform::Rect& area, const platform::Node& mask);
bool IsOutSideRectAreaHorizontally(const platform::Node& toCheck, const platform::Rect& area,
                                   const platform::Node& mask);

// Ignores scales and rotations between the two nodes.
platform::Vector2 LocalPositionWithinAncestor(const platform::Node& ancestor, const platform::Node& target);

// For lists whose content is attached to the upper edge. Returns the nearest position at which the target is visible,
// with half its height to spare.
platform::Vector2 GetTartgetScrollPosition(const platform::ScrollView& scrollRect, const platform::Node& target);
void SetScrollTo(platform::ScrollView& scrollRect, const platform::Node& target);
// If it is cancelled, the list stays where it is, and the task succeeds.
platform::Task<> ScrollTo(platform::ScrollView& scrollRect, float seconds, const platform::Node& target,
                          platform::CancellationToken cancellationToken = {});

}  // namespace client
