/*
 * Draws one stamp for each image that has something to show. Draw takes the picture from
 * GetPicture, its rectangle from PlaceOf and its tinted surface from PixelsOf, and CutToFill then
 * trims the stamp if it is partly filled. The picture and the surface are kept between draws and
 * looked up again only when the name or the fingerprint of the request differs.
 */
#include "platform/ui/image.h"

#include "platform/core/log.h"
#include "platform/drawing/fingerprint.h"
#include "platform/scene/component_type.h"
#include "platform/ui/theme.h"

namespace platform {

void Image::SetPicture(std::string name) {
  _picture = std::move(name);
  // After a picture was set directly, both names are empty, so GetPicture would see no difference
  // and keep it. It has to be cleared here.
  if (_picture.empty()) _found = nullptr;
  InvalidateLayout();
}

void Image::SetPicture(Ref<const Picture> picture) {
  // Equal names make GetPicture return the given picture without a search.
  _picture = _foundName = {};
  _found = std::move(picture);
  InvalidateLayout();
}

Ref<const Picture> Image::GetPicture() {
  if (_foundName != _picture) {
    const Log::About self(*this);
    // The name is noted even if the search finds nothing, so a missing picture isn't searched for
    // at each draw.
    _foundName = _picture;
    _found = _picture.empty() ? nullptr : TheTheme().Pictures.Find(_picture);
  }
  return _found;
}

void Image::Draw(Sheet& sheet) {
  const Rect room = GetNode().LocalRect();
  const Ref<const Picture> picture = GetPicture();
  if (room.IsEmpty() || !(_fillAmount > 0) || (!picture && !_picture.empty())) return;

  Stamp stamp{.Paint = (Color() * Shade()).WithAlpha(1), .Area = room, .AddsLight = _addsLight};
  if (picture) {
    const Rect place = PlaceOf(*picture);
    stamp.Source = PixelsOf(*picture, place.Size(), SurfaceDensity(sheet));
    stamp.Area = picture->Extent(place);
    if (_fit != PictureFit::Cover && _fit != PictureFit::Repeat) stamp.Part = stamp.Area;
  }
  if (_fillAmount < 1) CutToFill(stamp);
  sheet.Add(stamp);
}

Rect Image::PlaceOf(const Picture& picture) const {
  const Rect room = GetNode().LocalRect();
  const Vector2 size = picture.Size();
  if (picture.IsSliced() || _fit == PictureFit::Stretch) return room;
  if (_fit == PictureFit::Repeat) {
    // Whole repeats are dropped, as they would look the same. For a picture 100 wide, a scroll of
    // 2.25 starts it 25 to the right of the corner.
    const Vector2 corner = room.Min() + size * Vector2{std::fmod(_scroll.X, 1.0f), std::fmod(_scroll.Y, 1.0f)};
    return Rect::Between(corner, corner + size);
  }
  const float across = room.Width / size.X, up = room.Height / size.Y;
  // A picture of 100 by 100 in a room of 200 by 100 has the factors 2 and 1. Cover takes 2 and
  // overflows the height, Contain takes 1 and leaves space at the sides.
  return Rect::Around(room.Center(), size * (_fit == PictureFit::Cover ? std::max(across, up) : std::min(across, up)));
}

const Surface& Image::PixelsOf(const Picture& picture, Vector2 size, float density) {
  Theme& theme = TheTheme();
  const Tint* const named = _tint.empty() ? nullptr : theme.Tints.Find(_tint);
  Tint tint = named ? *named : Tint();
  tint.HueShift += _hueShift;
  // The colour becomes part of the tint and so of the key, which means that animating it orders
  // new pixels for each new value.
  tint.Multiply = (tint.Multiply * Color() * Shade()).WithAlpha(1);
  const std::uint64_t key = Fingerprint().Add(picture.Serial(), size, density, tint).Value();
  if (_pixelsKey != key) {
    _pixels = theme.Pictures.Ordered(picture, size, density);
    if (_pixels) _pixels = theme.Pictures.Tinted(_pixels, tint);
    // The key stays 0 while a surface is not ready, so the next draw asks again instead of keeping
    // the placeholder.
    _pixelsKey = _pixels ? key : 0;
    // Uses any surface as a placeholder until the real one is drawn, because this sheet will not be shown.
    if (!_pixels) _pixels = Make<Surface>(1, 1);
  }
  return *_pixels;
}

void Image::CutToFill(Stamp& stamp) const {
  // At a fill of 0.25, a part 200 wide hides 150. Rightwards removes them on the right, so the
  // left 50 remain.
  const Vector2 hidden = stamp.Part.Size() * (1 - _fillAmount);
  switch (_fill) {
    case FillDirection::Rightwards:
      stamp.Part = stamp.Part.Inset({.Right = hidden.X});
      break;
    case FillDirection::Leftwards:
      stamp.Part = stamp.Part.Inset({.Left = hidden.X});
      break;
    case FillDirection::Upwards:
      stamp.Part = stamp.Part.Inset({.Top = hidden.Y});
      break;
    case FillDirection::Downwards:
      stamp.Part = stamp.Part.Inset({.Bottom = hidden.Y});
      break;
    case FillDirection::Clockwise:
    case FillDirection::Anticlockwise:
      stamp.SweepStart = 90;
      // A negative sweep runs clockwise: a quarter fill is -90 degrees from the top.
      stamp.Sweep = _fillAmount * (_fill == FillDirection::Clockwise ? -360 : 360);
      break;
  }
}

Wish Image::Measure(int axis) {
  const Ref<const Picture> picture = GetPicture();
  // Without a name, the plain colour takes free space, but a picture that wasn't found takes none.
  if (!picture) return {.Flexible = _picture.empty() ? 1.0f : 0.0f};
  // If the other side of the node is fixed, the picture keeps its proportions.
  const Node& node = GetNode();
  const int other = 1 - axis;
  const bool followsOther = !picture->IsSliced() && node.AnchorMin()[other] == node.AnchorMax()[other];
  // A picture of 200 by 100 in a node with a fixed height of 50 wants a width of 200 * 50 / 100 =
  // 100.
  return {.Preferred = picture->Size()[axis] * (followsOther ? node.Size()[other] / picture->Size()[other] : 1)};
}

void Image::Check(Problems& problems) const {
  TheTheme().CheckTint(_tint, problems);
  if (!_picture.empty()) TheTheme().Pictures.Get(_picture);
}

void Image::Describe(Description<Image>& type) {
  type.Base<Graphic>()
      .Members<&Image::_picture, &Image::_fit, &Image::_tint, &Image::_hueShift, &Image::_fill, &Image::_fillAmount,
               &Image::_scroll, &Image::_addsLight>()
      .Tagged(Shorthand{"_picture"});
}

}  // namespace platform
