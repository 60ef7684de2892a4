// Something that can be drawn at any size: an SVG or a bitmap.
//
// An SVG on the 128 square is an item: it gets the warm wash, the ink outline and the shadow that make all items one
// family, and may place an emoji with <image href="emoji:🦆">. Any other SVG is drawn as it is, and its root may say:
//
//   data-slices="60 40"   borders (as Insets) that keep their shape while the middle stretches. Where only left and
//                         right are given, as in "60 0", the picture is first scaled to the height that is asked for.
//   data-soft="4"         has no sharp edges, and so is drawn at a quarter of its size and enlarged
//   data-bleed="20"       how much of the view box hangs over the edges of its place: shadows, glows.
//
// A shape fades by its fill-opacity or stroke-opacity. Its opacity would cost a layer as large as the whole picture:
// only where a stroke lies on its own filling is that worth it.
//
// Its variants are classes on the root, which the file's own style sheet gives their colours.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/drawing/geometry.h"
#include "platform/drawing/surface.h"

namespace platform {

class Picture final : public Object {
 public:
  // `variants` is a list of classes, such as "amber pressed". What is wrong throws an Exception, which names the file
  // and the line: here if it is the root, and else in Check or when it is first drawn, since all the rest is read then.
  Picture(std::string svg, std::string_view variants, std::string file = "SVG");
  explicit Picture(Ref<const Surface> bitmap);
  ~Picture() override;

  void Check() const;

  // As drawn by its author, without bleed.
  Vector2 Size() const { return _size; }
  bool IsSliced() const { return _slices != Insets(); }

  // All that is painted when the picture fills `place`.
  Rect Extent(const Rect& place) const;
  // The extent for a place of that size, with `density` pixels to a unit. Slow: Pictures keeps the results. Any thread
  // may ask.
  Ref<Surface> Rasterize(Vector2 size, float density) const;

  // No other picture has had this number.
  std::uint64_t Serial() const { return _serial; }

 private:
  struct Svg;

  Vector2 BorderScale(Vector2 size) const;
  Ref<Surface> Stretched(Vector2 pixels) const;
  Ref<Surface> Drawn(Vector2 pixels) const;
  Ref<Surface> Sliced(Vector2 pixels, Vector2 scale) const;

  std::unique_ptr<Svg> _svg;
  Ref<const Surface> _bitmap;
  Vector2 _size;
  Insets _slices;
  Insets _bleed;
  float _softness = 1;
  bool _isItem = false;
  std::uint64_t _serial;
  // What slices were last cut from: a growing bar asks for a new length in every frame.
  mutable Ref<const Surface> _unsliced;
};

}  // namespace platform
