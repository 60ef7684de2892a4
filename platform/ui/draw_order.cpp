/*
 * Walks the tree from the world's node down, lists the graphics with the state they inherit, and
 * sorts them by canvas order. The state is passed by value, so a branch can't affect its siblings.
 * All modifiers of a node run before its graphics are listed, so it doesn't matter which of these
 * components comes first.
 */
#include "platform/ui/draw_order.h"

#include <algorithm>

#include "platform/ui/kind_of.h"

namespace platform {
namespace {

bool IsSeenThrough(const DrawState& state, std::string_view camera) {
  if (!state.CameraCanvas) return camera.empty();
  const std::string& name = state.CameraCanvas->CameraName();
  return camera.empty() ? !Camera::IsSwitchedOff(name) : name == camera;
}

void ListGraphicsOf(const Node& node, DrawState own, std::string_view camera, std::vector<ShownGraphic>& list) {
  DrawState below = own;
  for (const Ref<Component>& component : node.Components()) {
    if (const DrawModifier* const modifier = KindOf<DrawModifier>(*component)) modifier->Modify(own, below);
  }
  // Canvas::Modify clears the flag for the descendants too, so they can be skipped.
  if (!own.IsShown) return;
  for (const Ref<Component>& component : node.Components()) {
    Graphic* const graphic = KindOf<Graphic>(*component);
    if (!graphic || !graphic->IsActiveAndEnabled() || !IsSeenThrough(own, camera)) continue;
    list.push_back({graphic, own, static_cast<int>(list.size())});
    // Only this entry escapes the masks; the children still get the clip in `below`.
    if (!graphic->IsMaskable()) list.back().State.Clip = list.back().State.Unfaded = Stamp::Everywhere;
  }
  for (const Ref<Node>& child : node.Children()) {
    if (child->IsActive()) ListGraphicsOf(*child, below, camera, list);
  }
}

}  // namespace

void ListGraphics(std::vector<ShownGraphic>& list, std::string_view camera) {
  list.clear();
  ListGraphicsOf(Node::World(), {}, camera, list);
  const auto place = [](const ShownGraphic& shown) { return std::pair(shown.State.Order, shown.Number); };
  // Numbers are unique, so the unstable sort still gives a fixed result: orders 0, 5, 0 become
  // numbers 0, 2, 1.
  if (!std::ranges::is_sorted(list, {}, place)) std::ranges::sort(list, {}, place);
}

std::vector<ShownGraphic> VisibleGraphics() {
  std::vector<ShownGraphic> list;
  ListGraphics(list);
  std::erase_if(list, [screen = Node::World().WorldRect()](const ShownGraphic& shown) {
    return shown.State.Opacity * shown.Graphic->Color().A <= 0 ||
           !shown.Graphic->GetNode().WorldRect().Intersection(shown.State.Clip).Overlaps(screen);
  });
  return list;
}

}  // namespace platform
