/*
 * Derives one state from the widget's own flags, its canvas groups and the pointer, and applies
 * the look of that state when it changes. ShowState compares the result of State with the state
 * shown last, then calls OnStateChanged and raises StateChanged. The setters and press handlers
 * call it at once. LateUpdate repeats it, so changes of hovering or of a canvas group show up too.
 */
#include "platform/ui/input/widget.h"

#include "platform/scene/assets.h"
#include "platform/scene/component_type.h"
#include "platform/sound/audio_source.h"
#include "platform/ui/canvas.h"
#include "platform/ui/graphic.h"

namespace platform {

void Widget::Describe(Description<Widget>& type) {
  type.Members<&Widget::_interactable, &Widget::_target, &Widget::_normal, &Widget::_highlighted, &Widget::_pressed,
               &Widget::_selected, &Widget::_disabled, &Widget::_disabledTint, &Widget::_fadeDuration, &Widget::_face,
               &Widget::_sink, &Widget::_sound, &Widget::_whenEnabled, &Widget::_whenDisabled, &Widget::_whenPressed>()
      .Tagged(Optional{"_target"})
      .Tagged(Optional{"_face"});
}

bool Widget::IsInteractable() const { return _interactable && CanvasGroup::AllowsInteraction(GetNode()); }

void Widget::SetInteractable(bool interactable) {
  _interactable = interactable;
  ShowState();
}

void Widget::SetRefusing(bool isRefusing) {
  _isRefusing = isRefusing;
  ShowState();
}

WidgetState Widget::State() const {
  // Refusing changes only this state and not IsInteractable, so presses still get through.
  if (!_interactable || _isRefusing) return WidgetState::Disabled;
  // If only a canvas group disables the widget, it keeps its normal look. This happens while a panel appears or
  // disappears, and its buttons must not turn grey for that moment.
  if (!IsInteractable()) return WidgetState::Normal;
  // While held, the widget looks pressed only as long as the pointer is also over it.
  if (_isHeld && _isHovered) return WidgetState::Pressed;
  if (IsSelected()) return WidgetState::Selected;
  return _isHovered ? WidgetState::Highlighted : WidgetState::Normal;
}

Color Widget::ColorOf(WidgetState state) const {
  // The order must match that of WidgetState, whose values are the indices.
  return std::array{_normal, _highlighted, _pressed, _selected, _disabled}[static_cast<std::size_t>(state)];
}

void Widget::ShowState() {
  if (!IsActiveAndEnabled()) return;
  const WidgetState state = State();
  // Empty after OnDisable, so the first state after enabling appears without a fade.
  const std::optional<WidgetState> before = std::exchange(_shown, state);
  if (before == state) return;
  OnStateChanged(state, /*isInstant=*/!before);
  StateChanged.SafeInvoke(state);
}

void Widget::OnStateChanged(WidgetState state, bool isInstant) {
  if (_target) _target->CrossFadeShade(ColorOf(state), isInstant ? 0 : _fadeDuration);
  if (!_disabledTint.empty() && (state == WidgetState::Disabled || GetNode().Get<CanvasGroup>())) {
    GetNode().GetOrAdd<CanvasGroup>().SetTint(state == WidgetState::Disabled ? _disabledTint : "");
  }
  if (_face) {
    const float depth = state == WidgetState::Pressed ? _sink : 0;
    // Moves the face by the difference between the old and the new depth: with a sink of 8, by -8
    // on a press and by +8 on the release. So movements by other code are kept, and changes
    // between two states that aren't pressed don't move it.
    _face->SetAnchoredPosition(_face->AnchoredPosition() + Vector2{0, std::exchange(_sunk, depth) - depth});
  }
  const auto show = [](const std::vector<Weak<Node>>& nodes, bool isShown) {
    for (const Weak<Node>& node : nodes) node->SetActive(isShown);
  };
  // A node that is in several lists follows the last of these calls.
  show(_whenEnabled, state != WidgetState::Disabled);
  show(_whenDisabled, state == WidgetState::Disabled);
  show(_whenPressed, state == WidgetState::Pressed);
}

void Widget::OnEnable() { ShowState(); }

void Widget::OnDisable() {
  _isHeld = _isHovered = false;
  _shown.reset();
}

void Widget::OnPointerDown(const PointerEvent&) {
  // No sound if only a canvas group disables the widget, because the panel is just appearing or disappearing.
  const bool isRefused = State() == WidgetState::Disabled;
  if (_sound && isRefused) PlaySoundOnce(LoadAsset<AudioClip>("ui/refuse"));
  if (!IsInteractable()) return;
  // A press counts as hovering too, because State needs both flags for the pressed look.
  _isHeld = _isHovered = true;
  ShowState();
  if (_sound && !isRefused) PlaySoundOnce(_sound);
  Pressed.SafeInvoke();
}

void Widget::OnPointerUp(const PointerEvent&) {
  _isHeld = false;
  ShowState();
}

}  // namespace platform
