/*
 * Works out a node's vertical position from its own finished height and its parent's; the
 * horizontal pass changes nothing.
 */
#include "client/ui/layout/grows_upwards.h"

#include <algorithm>

#include "platform/scene/component_type.h"

namespace client {

void GrowsUpwards::Arrange(int axis, bool) {
  if (axis == 0) return;
  platform::Node& node = GetNode();
  const float highestTop = node.Parent()->Size().Y / 2 - _roomAbove;
  // With the pivot at the lower edge, the Y set next is the position of that edge.
  node.SetPivot({0.5f, 0});
  // A parent 1920 high with 60 kept free gives a highest top of 900. A node 1700 high with _below
  // 760 then gets min(-760, 900 - 1700) = -800.
  node.SetAnchoredPosition({node.AnchoredPosition().X, std::min(-_below, highestTop - node.Size().Y)});
}

void GrowsUpwards::Describe(platform::Description<GrowsUpwards>& type) {
  type.Members<&GrowsUpwards::_below, &GrowsUpwards::_roomAbove>().Tagged(platform::Shorthand{"_below"});
}

}  // namespace client
