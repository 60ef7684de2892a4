/*
 * Unrelated helpers for nodes, plus a loader for PNG files from disk. Two of the components do
 * their work once in Awake and then remove or disable themselves, whereas the button and the
 * scroll reset respond whenever their state changes or they are enabled.
 */
#include "client/utils/spare/small_components.h"

#include <filesystem>

#include "platform/core/files.h"
#include "platform/scene/component_type.h"
#include "platform/ui/graphic.h"
#include "platform/ui/input/scroll_view.h"

namespace client {

void ChildAwareButton::OnStateChanged(platform::WidgetState state, bool isInstant) {
  Button::OnStateChanged(state, isInstant);
  for (const platform::Ptr<platform::Graphic> graphic : GetNode().GetAllInChildren<platform::Graphic>()) {
    graphic->CrossFadeShade(ColorOf(state), isInstant ? 0 : FadeDuration());
  }
}

void RenderQueueModifier::Awake() {
  if (_modifier != 0) {
    std::optional<int> order;
    // Starts at the node itself and climbs until it meets a canvas, so the nearest order wins.
    for (platform::Ptr<platform::Node> node = GetNode(); node && !order; node = node->Parent()) {
      if (const auto canvas = node->Get<platform::Canvas>()) order = canvas->Order();
    }
    // The result is relative to that canvas: an order of 10 and a modifier of 2 give 12. Without
    // any canvas above, it counts from 0.
    GetNode().GetOrAdd<platform::Canvas>().SetOrder(order.value_or(0) + _modifier);
  }
  // Also runs when the modifier is 0, because the component has nothing to do later.
  Destroy();
}

void RenderQueueModifier::Describe(platform::Description<RenderQueueModifier>& type) {
  type.Members<&RenderQueueModifier::_modifier>().Tagged(platform::Shorthand{"_modifier"});
}

// Relies on the ScrollView that Check asks for.
void ScrollRectAutoReset::OnEnable() { GetNode().Get<platform::ScrollView>()->SetNormalizedPosition({1, 1}); }

void ScrollRectAutoReset::Check(platform::Problems& problems) const {
  if (!GetNode().Get<platform::ScrollView>()) problems.Add("ScrollRectAutoReset needs a ScrollView on its node");
}

void DisableChildrenOnRuntime::Awake() {
  // Takes a copy, because functions of a child may change the list.
  const std::vector children(GetNode().Children().begin(), GetNode().Children().end());
  // Switches off the direct children but not this node, which stays active.
  for (const platform::Ref<platform::Node>& child : children) child->SetActive(false);
  SetEnabled(false);
}

platform::Ref<platform::Surface> TextureUtil::LoadTextureFromLocalPath(const std::string& filePath) {
  std::error_code unreachable;
  // With the error code, a path that can't be examined doesn't throw here but counts as no file.
  // Folders give null as well.
  if (!std::filesystem::is_regular_file(filePath, unreachable)) return nullptr;
  return platform::Surface::DecodePng(platform::ReadFile(filePath));
}

}  // namespace client
