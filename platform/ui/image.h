// Shows a picture in the rectangle of the node, multiplied by the colour. Without a picture, it shows only the colour.
#pragma once

#include <string>

#include "platform/drawing/effects.h"
#include "platform/drawing/picture.h"
#include "platform/ui/graphic.h"
#include "platform/ui/layout.h"

namespace platform {

// Pictures with slices are always stretched.
enum class PictureFit : std::int32_t { Contain, Cover, Stretch, Repeat };
constexpr auto ValuesOf(PictureFit) {
  return Enumeration<PictureFit::Contain, PictureFit::Cover, PictureFit::Stretch, PictureFit::Repeat>;
}

// The direction in which the visible part grows. The two circular directions start at the top.
enum class FillDirection : std::int32_t { Rightwards, Leftwards, Upwards, Downwards, Clockwise, Anticlockwise };
constexpr auto ValuesOf(FillDirection) {
  using enum FillDirection;
  return Enumeration<Rightwards, Leftwards, Upwards, Downwards, Clockwise, Anticlockwise>;
}

class Image : public Graphic, public ILayoutContent {
 public:
  const std::string& PictureName() const { return _picture; }
  // If the picture is missing, nothing is shown, and an error is logged when it is drawn.
  void SetPicture(std::string name);
  // For a picture that is not in a file, such as a download or a capture.
  void SetPicture(Ref<const Picture> picture);
  Ref<const Picture> GetPicture();

  // The name of a tint in assets/styles/tints.yaml. Empty for none.
  void SetTint(std::string name) { _tint = std::move(name); }
  const std::string& TintName() const { return _tint; }
  void SetHueShift(float turns) { _hueShift = turns; }

  float FillAmount() const { return _fillAmount; }
  void SetFillAmount(float amount) { _fillAmount = amount > 0 ? std::min(amount, 1.0f) : 0; }
  // The offset of a repeated picture, as a multiple of its size.
  Vector2 Scroll() const { return _scroll; }

  void Draw(Sheet& sheet) override;
  Wish Measure(int axis) override;
  void Check(Problems& problems) const override;
  static void Describe(Description<Image>& type);

 private:
  Rect PlaceOf(const Picture& picture) const;
  const Surface& PixelsOf(const Picture& picture, Vector2 size, float density);
  void CutToFill(Stamp& stamp) const;

  std::string _picture;
  PictureFit _fit = PictureFit::Contain;
  std::string _tint;
  float _hueShift = 0;
  FillDirection _fill = FillDirection::Rightwards;
  float _fillAmount = 1;
  Vector2 _scroll;
  bool _addsLight = false;

  std::string _foundName;  // compared with the current name, because a clip may change that directly
  Ref<const Picture> _found;
  Ref<const Surface> _pixels;
  std::uint64_t _pixelsKey = 0;
};

}  // namespace platform
