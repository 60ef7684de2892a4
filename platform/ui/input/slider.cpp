/*
 * Turns presses and drags along a track into a value, and shows the value through the anchors of
 * the fill and the handle. OnDrag computes a fraction of the track, and SetValue passes the result
 * to SetValueWithoutNotify, which rounds and limits it and moves both nodes. Only SetValue raises
 * the event, so waking up and field changes stay silent.
 */
#include "platform/ui/input/slider.h"

#include <cmath>

#include "platform/scene/component_type.h"

namespace platform {

namespace {

void AnchorAlong(Node& node, int axis, float from, float to) {
  Vector2 min = node.AnchorMin(), max = node.AnchorMax();
  min[axis] = from;
  max[axis] = to;
  node.SetAnchors(min, max);
}

}  // namespace

void Slider::Describe(Description<Slider>& type) {
  type.Base<Widget>()
      .Members<&Slider::_min, &Slider::_max, &Slider::_value, &Slider::_wholeNumbers, &Slider::_direction,
               &Slider::_fill, &Slider::_handle>()
      .Tagged(Optional{"_fill"})
      .Tagged(Optional{"_handle"});
}

float Slider::NormalizedValue() const { return _max > _min ? (_value - _min) / (_max - _min) : 0; }

void Slider::SetValue(float value) {
  const float before = _value;
  SetValueWithoutNotify(value);
  if (_value != before) ValueChanged.SafeInvoke(_value);
}

void Slider::SetValueWithoutNotify(float value) {
  if (std::isnan(value)) value = 0;
  // The limits come after rounding, so they win even if they are not whole: with a maximum of 2.5,
  // 2.9 becomes 3 and then 2.5.
  _value = std::max(_min, std::min(_wholeNumbers ? std::nearbyint(value) : value, _max));
  // If reversed, a normalized value of 0.25 puts the handle at 0.75 and the fill from 0.75 to 1.
  const float end = IsReversed() ? 1 - NormalizedValue() : NormalizedValue();
  if (_fill) AnchorAlong(*_fill, Axis(), IsReversed() ? end : 0, IsReversed() ? 1 : end);
  if (_handle) AnchorAlong(*_handle, Axis(), end, end);
}

void Slider::SetBounds(float min, float max) {
  _min = min;
  _max = max;
  // Also moves the nodes if the value stays the same: 5 goes from the middle to a quarter when the
  // maximum grows from 10 to 20.
  SetValue(_value);
}

void Slider::OnFieldsChanged() {
  Widget::OnFieldsChanged();
  SetValueWithoutNotify(_value);
}

void Slider::OnPointerDown(const PointerEvent& event) {
  Widget::OnPointerDown(event);
  OnDrag(event);
}

void Slider::OnDrag(const PointerEvent& event) {
  // Anchors are fractions of the parent, so the pointer is measured in the parent of the handle or
  // the fill.
  const Node& track = _handle ? *_handle->Parent() : _fill ? *_fill->Parent() : GetNode();
  const std::optional<Vector2> point = track.ToLocal(event.Position);
  if (!point || !IsInteractable()) return;
  const float fraction = (*point - track.LocalRect().Min())[Axis()] / track.Size()[Axis()];
  SetNormalizedValue(IsReversed() ? 1 - fraction : fraction);
}

}  // namespace platform
