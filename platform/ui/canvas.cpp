/*
 * Passes settings for drawing and tapping down the node tree, and answers questions about taps by
 * climbing it. Each modifier gets two states, one for the graphics of its node and one for the
 * descendants. Opacities are multiplied and clips are intersected, so nested groups and masks add
 * up, but a canvas with its own order drops the clips from above. Cameras are kept in a list of
 * the application from Awake on and are looked up by name.
 */
#include "platform/ui/canvas.h"

#include "platform/async/application.h"
#include "platform/core/per_application.h"
#include "platform/device/input.h"
#include "platform/scene/component_type.h"
#include "platform/ui/theme.h"

namespace platform {
namespace {

struct AwakeCameras {
  std::vector<Weak<Camera>> All;
};

}  // namespace

// Asks the parent first, so the node's own canvas counts only if there is none above it. Null if
// there is none at all.
Ptr<Canvas> Canvas::RootOf(const Node& node) {
  const Ptr<Canvas> outer = node.Parent() ? RootOf(*node.Parent()) : nullptr;
  return outer ? outer : node.Get<Canvas>();
}

bool Canvas::IsDeafAt(const Node& node, float whenLastAnswered) {
  constexpr float LongestAnswer = 0.4f;
  if (const Ptr<Canvas> canvas = node.Get<Canvas>()) {
    // If the last answer was at 10.0, a canvas that came up at 10.3 counts as caused by it and
    // waits for `_deaf`. One that came up at 10.5 waits for the longer of both times.
    const bool isAsked = canvas->_cameUp < whenLastAnswered + LongestAnswer;
    const float seconds = isAsked ? canvas->_deaf : std::max(canvas->_deaf, canvas->_deafUnasked);
    if (TheInput().WhenFrameBeforeBegan() < canvas->_cameUp + seconds) return true;
  }
  return node.Parent() && IsDeafAt(*node.Parent(), whenLastAnswered);
}

void Canvas::OnEnable() { _cameUp = Application::Loop().Seconds(Clock::Real); }

void Canvas::Modify(DrawState& own, DrawState& below) const {
  for (DrawState* const state : {&own, &below}) {
    state->IsShown &= IsEnabled();
    state->TakesTaps &= _takesTaps;
    state->Order = _order.value_or(state->Order);
    if (!_camera.empty()) state->CameraCanvas = this;
  }
  if (!_order) return;
  // Clips start anew here, for the node itself as well as for its descendants.
  own.Clip = below.Clip = own.Unfaded = below.Unfaded = Stamp::Everywhere;
  // This also removes a mask on the same node, if that was applied before. So it is applied again.
  if (const Ptr<Mask> mask = GetNode().Get<Mask>()) mask->Modify(own, below);
}

void Canvas::Describe(Description<Canvas>& type) {
  type.Members<&Canvas::_order, &Canvas::_camera, &Canvas::_takesTaps, &Canvas::_deaf, &Canvas::_deafUnasked>().Tagged(
      Shorthand{"_order"});
}

bool Camera::IsSwitchedOff(std::string_view name) {
  // False if no living camera has the name, so canvases that name it stay visible. If several
  // share it, one that is off is enough.
  return std::ranges::any_of(PerApplication<AwakeCameras>().All, [name](const Weak<Camera>& camera) {
    return camera && camera->_name == name && !camera->IsActiveAndEnabled();
  });
}

bool Camera::IsAnySwitchedOff() {
  return std::ranges::any_of(PerApplication<AwakeCameras>().All,
                             [](const Weak<Camera>& camera) { return camera && !camera->IsActiveAndEnabled(); });
}

void Camera::Awake() {
  std::vector<Weak<Camera>>& cameras = PerApplication<AwakeCameras>().All;
  // Entries of destroyed cameras become null, and would otherwise pile up.
  std::erase(cameras, nullptr);
  cameras.emplace_back(this);
}

void Camera::Describe(Description<Camera>& type) { type.Members<&Camera::_name>().Tagged(Shorthand{"_name"}); }

bool CanvasGroup::AllowsInteraction(const Node& node) {
  const Ptr<CanvasGroup> group = node.Get<CanvasGroup>();
  if (group && group->IsEnabled() && !group->_interactable) return false;
  return !node.Parent() || AllowsInteraction(*node.Parent());
}

void CanvasGroup::Modify(DrawState& own, DrawState& below) const {
  if (!IsEnabled()) return;
  for (DrawState* const state : {&own, &below}) {
    state->Opacity *= std::clamp(_alpha, 0.0f, 1.0f);
    state->TakesTaps &= _takesTaps;
    if (!_tint.empty()) state->Tint = TheTheme().Tints.Find(_tint);
  }
}

void CanvasGroup::Check(Problems& problems) const { TheTheme().CheckTint(_tint, problems); }

void CanvasGroup::Describe(Description<CanvasGroup>& type) {
  type.Members<&CanvasGroup::_alpha, &CanvasGroup::_tint, &CanvasGroup::_interactable, &CanvasGroup::_takesTaps>();
}

void Mask::Modify(DrawState&, DrawState& below) const {
  if (!IsEnabled()) return;
  const Rect whole = GetNode().LocalRect();
  const Rect opening = Rect::Between(whole.At(_opening.Min()), whole.At(_opening.Max())).Inset(_padding);
  const Affine& transform = GetNode().WorldTransform();
  // The opening is cut out first and the padding is taken from the rest: in a node from 0 to 200,
  // an opening from 0 to 0.5 with a padding of 10 leaves 10 to 90.
  below.Clip = opening.IsEmpty() ? Rect() : below.Clip.Intersection(transform.Bounds(opening));
  if (_fade != Insets()) below.Unfaded = below.Unfaded.Intersection(transform.Bounds(opening.Inset(_fade)));
}

void Mask::Describe(Description<Mask>& type) {
  type.Members<&Mask::_padding, &Mask::_opening>().Tagged(Shorthand{"_padding"});
}

}  // namespace platform
