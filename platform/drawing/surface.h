// A bitmap in memory. Unlike the plane, its rows run from the top down.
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

  // Transparent. Sides are brought between 1 and LongestSide.
  Surface(int width, int height);
  Surface(const Surface&) = delete;
  ~Surface() override;

  // Absent for bytes that are no PNG, or one too large.
  static Ref<Surface> DecodePng(std::string_view bytes);
  std::string EncodePng() const;
  // Throws Exception when the file cannot be written.
  void SavePng(const std::string& path) const;

  int Width() const { return _width; }
  int Height() const { return _height; }
  // Clear outside the surface.
  Color Pixel(int x, int y) const;
  // 0xAARRGGBB, multiplied by alpha, row after row without gaps.
  std::span<const std::uint32_t> Pixels() const { return _pixels; }
  std::span<std::uint32_t> Pixels() { return _pixels; }

  // No other surface has had this number. What is shown is never changed again, so it stands for the content too.
  std::uint64_t Serial() const { return _serial; }

  // Drawing skips whatever lies under an opaque surface. Look once the pixels are final.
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
