#include "platform/ui/backdrop.h"

#include "platform/drawing/effects.h"
#include "platform/drawing/frame_buffer.h"
#include "platform/drawing/picture.h"
#include "platform/scene/component_type.h"
#include "platform/ui/theme.h"

namespace platform {

void Backdrop::Draw(Sheet& sheet) {
  // A low density is enough, because the blur removes all details.
  constexpr float CaptureDensity = 1.0f / 8;
  if (TheTheme().Pictures.HasOrders()) return;  // it is called again when everything behind it has been drawn
  const Vector2 plane = Node::World().Size();
  const bool isACameraOff = Camera::IsAnySwitchedOff();
  if (!_pixels || _screenPixels != plane * sheet.Density() || (_wasACameraOff && !isACameraOff)) {
    FrameBuffer behind(plane, CaptureDensity);
    behind.Draw(sheet.Stamps());
    Blur(*behind.Pixels(), static_cast<int>(std::clamp(_radius, 0.0f, 500.0f) * CaptureDensity));
    AddWash(*behind.Pixels(), _wash);
    _pixels = Picture(behind.Pixels()).Rasterize(plane, sheet.Density());
    _screenPixels = plane * sheet.Density();
    _wasACameraOff = isACameraOff;
  }
  sheet.AddOnPlane({.Source = _pixels, .Area = Rect::Between({}, plane)});
}

void Backdrop::Describe(Description<Backdrop>& type) {
  type.Base<Graphic>().Members<&Backdrop::_radius, &Backdrop::_wash>();
}

}  // namespace platform
