// A bitmap in memory. Its rows run from top to bottom, unlike the y axis of the plane.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "platform/core/ref.h"
#include "platform/drawing/color.h"

struct _cairo_surface;

namespace platform {

struct PixelRect {
  int Left = 0;
  int Top = 0;
  int Width = 0;
  int Height = 0;

  bool operator==(const PixelRect&) const = default;
};

class Surface final : public Object {
 public:
  static constexpr int LongestSide = 8192;

  // Creates a transparent surface. The sides are limited to 1 to LongestSide.
  Surface(int width, int height);
  Surface(const Surface&) = delete;
  ~Surface() override;

  // Returns nothing if the bytes are not a PNG, or if it is too large.
  static Ref<Surface> DecodePng(std::string_view bytes);
  std::string EncodePng() const;
  // Throws an Exception if the file cannot be written.
  void SavePng(const std::string& path) const;

  int Width() const { return _width; }
  int Height() const { return _height; }
  // Transparent outside of the surface.
  Color Pixel(int x, int y) const;
  // The format is 0xAARRGGBB, multiplied by alpha. The rows follow each other without gaps.
  std::span<const std::uint32_t> Pixels() const { return _pixels; }
  std::span<std::uint32_t> Pixels() { return _pixels; }

  // A number that is different for each surface. It also identifies the content, because a surface must not change
  // after it was shown.
  std::uint64_t Serial() const { return _serial; }

  // Determines whether the surface is opaque, because drawing skips everything under opaque surfaces. Call it when the
  // pixels are final.
  void FindOutIfOpaque();
  bool IsOpaque() const { return _isOpaque; }

  _cairo_surface* Native() const { return _native; }

 private:
  _cairo_surface* _native;
  int _width;
  int _height;
  std::span<std::uint32_t> _pixels;
  std::uint64_t _serial;
  bool _isOpaque = false;
};

}  // namespace platform
