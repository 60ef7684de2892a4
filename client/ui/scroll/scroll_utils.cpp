/*
 * Tells whether an item is in sight, and where a list's content must be to show it. The visibility
 * tests bring the item's world corners into the mask's coordinates and compare them with a
 * rectangle there. Scrolling uses the item's offset within the content instead: SetScrollTo
 * applies the computed position at once, ScrollTo moves there with a tween.
 */
#include "client/ui/scroll/scroll_utils.h"

#include <algorithm>
#include <optional>

#include "client/utils/extensions/value_extensions.h"
#include "platform/motion/tween.h"
#include "platform/ui/input/scroll_view.h"
#include "platform/ui/layout.h"

namespace client {

using platform::Node;
using platform::Rect;
using platform::ScrollView;
using platform::Task;
using platform::Vector2;

namespace {

// In this order: lower left, upper left, upper right, lower right. Absent if the mask's scale is 0.
std::optional<std::array<Vector2, 4>> CornersWithin(const Node& toCheck, const Node& mask) {
  std::array<Vector2, 4> corners = toCheck.WorldCorners();
  for (Vector2& corner : corners) {
    const std::optional<Vector2> local = mask.ToLocal(corner);
    if (!local) return std::nullopt;
    corner = *local;
  }
  return corners;
}

bool IsOutsideAlong(int axis, const Node& toCheck, const Rect& area, const Node& mask) {
  const auto corners = CornersWithin(toCheck, mask);
  if (!corners) return true;
  const auto fractionOf = [&](Vector2 corner) {
    const float length = area.Size()[axis];
    return length == 0 ? 0 : std::clamp((corner[axis] - area.Min()[axis]) / length, 0.0f, 1.0f);
  };
  // The item is outside if its low edge is at or past the area's end, or its high edge at or
  // before the start. In an area from 0 to 200, an item from 250 to 300 has its low edge clamped
  // to 1, so it is outside; one from 150 to 250 gives 0.75 and 1, so it isn't. An area without
  // length has everything outside.
  return Approximately(fractionOf((*corners)[0]), 1) || Approximately(fractionOf((*corners)[axis == 0 ? 3 : 1]), 0);
}

Task<> WaitUnlessCancelled(platform::Tween tween, platform::CancellationToken token) {
  try {
    co_await tween.WithCancellationImmediateKill(token);
  } catch (const platform::CancelledException&) {
    tween.Kill();
  }
}

}  // namespace

bool IsImageVisibleWithinMask(const Node& toCheck, const Node& mask, const Rect& maskRect) {
  const auto corners = CornersWithin(toCheck, mask);
  if (!corners) return false;
  if (std::ranges::any_of(*corners, [&](Vector2 corner) { return maskRect.Contains(corner); })) return true;
  const auto& [lowerLeft, upperLeft, upperRight, lowerRight] = *corners;
  return maskRect.Contains({(lowerLeft.X + upperRight.X) / 2, (lowerLeft.Y + upperLeft.Y) / 2});
}

bool IsOutSideRectAreaVertically(const Node& toCheck, const Rect& area, const Node& mask) {
  return IsOutsideAlong(1, toCheck, area, mask);
}

bool IsOutSideRectAreaHorizontally(const Node& toCheck, const Rect& area, const Node& mask) {
  return IsOutsideAlong(0, toCheck, area, mask);
}

Vector2 LocalPositionWithinAncestor(const Node& ancestor, const Node& target) {
  Vector2 position;
  // The ancestor's own position isn't added. If it isn't above the target, the walk goes on to the
  // topmost node.
  for (const Node* node = &target; node && node != &ancestor; node = node->Parent().Get()) {
    position = position + node->LocalPosition();
  }
  return position;
}

Vector2 GetTartgetScrollPosition(const ScrollView& scrollRect, const Node& target) {
  platform::SettleLayout();
  const float depth = -LocalPositionWithinAncestor(scrollRect.Content(), target).Y;
  const float height = target.Size().Y;
  const Vector2 current = scrollRect.Content().AnchoredPosition();
  // Moves no further than needed. For a target at depth 1000 with height 100 in a viewport of 600,
  // the allowed range is 500 to 900: a list at 0 goes to 500, one at 1200 goes to 900, and one at
  // 700 stays. If the viewport is lower than two target heights, the limits cross and the outer
  // max wins.
  return {current.X, std::max(std::min(current.Y, depth - height), depth + height - scrollRect.Viewport().Size().Y)};
}

void SetScrollTo(ScrollView& scrollRect, const Node& target) {
  scrollRect.Content().SetAnchoredPosition(GetTartgetScrollPosition(scrollRect, target));
}

Task<> ScrollTo(ScrollView& scrollRect, float seconds, const Node& target,
                platform::CancellationToken cancellationToken) {
  Node& content = scrollRect.Content();
  const float end = GetTartgetScrollPosition(scrollRect, target).Y;
  // Reads X anew at each step, so the tween leaves sideways movement alone.
  const auto step = [&content](float y) { content.SetAnchoredPosition({content.AnchoredPosition().X, y}); };
  return WaitUnlessCancelled(platform::TweenValue(content.AnchoredPosition().Y, end, seconds, step).SetTarget(content),
                             std::move(cancellationToken));
}

}  // namespace client
