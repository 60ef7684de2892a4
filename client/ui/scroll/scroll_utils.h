// Where an item lies in a list, and how to bring it into view.
#pragma once

#include "platform/async/task.h"
#include "platform/drawing/geometry.h"

namespace platform {
class Node;
class ScrollView;
}  // namespace platform

namespace client {

// The rectangles are in the mask's own space.

// By a corner or by its centre: so one that merely reaches across the area is not.
bool IsImageVisibleWithinMask(const platform::Node& toCheck, const platform::Node& mask,
                              const platform::Rect& maskRect);
bool IsOutSideRectAreaVertically(const platform::Node& toCheck, const platform::Rect& area, const platform::Node& mask);
bool IsOutSideRectAreaHorizontally(const platform::Node& toCheck, const platform::Rect& area,
                                   const platform::Node& mask);

// Leaves out the scales and rotations between them.
platform::Vector2 LocalPositionWithinAncestor(const platform::Node& ancestor, const platform::Node& target);

// For a content that hangs from its upper edge: the nearest position that shows the target with half its height to
// spare.
platform::Vector2 GetTartgetScrollPosition(const platform::ScrollView& scrollRect, const platform::Node& target);
void SetScrollTo(platform::ScrollView& scrollRect, const platform::Node& target);
// Cancelled, it stays where it is and succeeds.
platform::Task<> ScrollTo(platform::ScrollView& scrollRect, float seconds, const platform::Node& target,
                          platform::CancellationToken cancellationToken = {});

}  // namespace client
