// A value between two limits. The anchors of a fill and a handle inside their parents show it. If it is not
// interactable, it is a progress bar.
#pragma once

#include <cstdint>

#include "platform/core/enumeration.h"
#include "platform/ui/input/widget.h"

namespace platform {

enum class SliderDirection : std::int32_t { LeftToRight, RightToLeft, BottomToTop, TopToBottom };
constexpr auto ValuesOf(SliderDirection) {
  using enum SliderDirection;
  return Enumeration<LeftToRight, RightToLeft, BottomToTop, TopToBottom>;
}

class Slider : public Widget, public IDragHandler {
 public:
  float Value() const { return _value; }
  float Min() const { return _min; }
  float Max() const { return _max; }
  // A number from 0 to 1. It is 0 if the limits are equal.
  float NormalizedValue() const;

  // These limit the value, and treat NaN as 0.
  void SetValue(float value);
  void SetValueWithoutNotify(float value);
  void SetNormalizedValue(float fraction) { SetValue(_min + (_max - _min) * fraction); }
  void SetBounds(float min, float max);

  // Also raised for changes by code, but never if the value stays the same.
  Event<float> ValueChanged;

  void OnFieldsChanged() override;
  static void Describe(Description<Slider>& type);

 protected:
  void Awake() override { SetValueWithoutNotify(_value); }
  void OnPointerDown(const PointerEvent& event) override;
  bool TakesDrag(Vector2) const override { return IsInteractable(); }
  void OnDrag(const PointerEvent& event) override;

 private:
  int Axis() const { return _direction >= SliderDirection::BottomToTop ? 1 : 0; }
  bool IsReversed() const {
    return _direction == SliderDirection::RightToLeft || _direction == SliderDirection::TopToBottom;
  }

  float _min = 0;
  float _max = 1;
  float _value = 0;
  bool _wholeNumbers = false;
  SliderDirection _direction = SliderDirection::LeftToRight;
  Weak<Node> _fill;
  Weak<Node> _handle;
};

}  // namespace platform
