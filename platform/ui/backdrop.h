// Covers the screen with a blurred picture of what is behind it. The picture is taken when the component is first drawn
// after it was enabled, and again if a camera was off at that time. While the backdrop is opaque, nothing behind it has
// to be drawn.
#pragma once

#include "platform/ui/graphic.h"

namespace platform {

class Backdrop final : public Graphic {
 public:
  void Draw(Sheet& sheet) override;
  static void Describe(Description<Backdrop>& type);

 private:
  void OnDisable() override { _pixels = nullptr; }

  float _radius = 24;
  platform::Color _wash = platform::Color::FromRgb(0x0C2230).WithAlpha(0.62f);

  Ref<const Surface> _pixels;
  Vector2 _screenPixels;  // the size of the screen for which the picture was taken
  bool _wasACameraOff = false;
};

}  // namespace platform
