// A picture that can be drawn at any size: an SVG or a bitmap.
//
// An SVG with a size of 128 x 128 is an item. All items get the same warm colour, ink outline and shadow, so that they
// look alike. They may contain an emoji with <image href="emoji:🦆">. Any other SVG is drawn unchanged. Its root
// element may have these attributes:
//
//   data-slices="60 40"   the borders (as Insets) that keep their shape while the middle is stretched. If only left and
//                         right are given, as in "60 0", the picture is first scaled to the requested height.
//   data-soft="4"         has no sharp edges, and so is drawn at a quarter of its size and enlarged
//   data-bleed="20"       how far the view box extends beyond the picture's place, for shadows and glows.
//
// Use fill-opacity or stroke-opacity to make a shape transparent. The attribute opacity needs a layer as large as the
// whole picture. It is only worth it if a shape has a stroke on top of its own filling.
//
// Variants are classes on the root element. The style sheet in the file defines their colours.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/drawing/geometry.h"
#include "platform/drawing/surface.h"

namespace platform {

class Picture final : public Object {
 public:
  // `variants` is a list of classes, such as "amber pressed". Errors throw an Exception with the file and the line. The
  // constructor checks only the root element. The rest is read by Check or when the picture is first drawn.
  Picture(std::string svg, std::string_view variants, std::string file = "SVG");
  explicit Picture(Ref<const Surface> bitmap);
  ~Picture() override;

  void Check() const;

  // The original size, without bleed.
  Vector2 Size() const { return _size; }
  bool IsSliced() const { return _slices != Insets(); }

  // The area that is painted if the picture fills `place`.
  Rect Extent(const Rect& place) const;
  // Draws the picture for a place of that size, including bleed, with `density` pixels per unit. It is slow, so
  // Pictures caches the results. Can be called on any thread.
  Ref<Surface> Rasterize(Vector2 size, float density) const;

  // A number that is different for each picture.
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
  // The surface that was last cut into slices. It is kept because a growing bar needs a new length in every frame.
  mutable Ref<const Surface> _unsliced;
};

}  // namespace platform
