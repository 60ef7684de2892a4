// Classes that own objects of the C libraries. For .cpp files that use Cairo directly.
#pragma once

#include <cairo.h>
#include <glib-object.h>

#include <memory>
#include <mutex>

#include "platform/drawing/surface.h"

namespace platform {

template <auto Free>
struct FreedBy {
  void operator()(auto* pointer) const { Free(pointer); }
};

template <class T, auto Free = g_object_unref>
using Owned = std::unique_ptr<T, FreedBy<Free>>;

// Draws on a surface. Several pens may draw on it at once, each in its own area.
class Pen {
 public:
  explicit Pen(Surface& target) {
    const Owned<cairo_surface_t, cairo_surface_destroy> canvas(cairo_image_surface_create_for_data(
        reinterpret_cast<unsigned char*>(target.Pixels().data()), CAIRO_FORMAT_ARGB32, target.Width(), target.Height(),
        target.Width() * static_cast<int>(sizeof(std::uint32_t))));
    _context.reset(cairo_create(canvas.get()));
  }
  operator cairo_t*() const { return _context.get(); }

  void Use(Color color) const { cairo_set_source_rgba(*this, color.R, color.G, color.B, color.A); }

 private:
  Owned<cairo_t, cairo_destroy> _context;
};

// Must exist while a font is used, and it holds a lock. All pens share Cairo's fonts, and Cairo aborts the program if
// one thread releases a font while another starts to use it. For the same reason, pens don't keep fonts.
class FontUse {
 public:
  explicit FontUse(const Pen& pen) : _lock(_mutex), _pen(pen) { cairo_save(_pen); }
  FontUse(const FontUse&) = delete;
  FontUse& operator=(const FontUse&) = delete;
  ~FontUse() { cairo_restore(_pen); }

 private:
  static inline std::mutex _mutex;
  std::lock_guard<std::mutex> _lock;
  const Pen& _pen;
};

}  // namespace platform
