// Covers the screen with a blurred picture of what lies behind it, taken when it is first drawn after being enabled,
// and again if a camera was off then. While it is opaque, nothing behind it costs any drawing.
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
  Vector2 _screenPixels;  // that it was taken for
  bool _wasACameraOff = false;
};

}  // namespace platform
