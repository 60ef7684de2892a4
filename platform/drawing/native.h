// Owners for what the C libraries hand out. For .cpp files that draw with Cairo themselves.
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

// Draws on a surface for as long as it lives. Several may do so at once, each in its own place.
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

// All pens share Cairo's fonts, and Cairo aborts when one lets go of a font just as another takes it up. So whoever
// uses one holds this meanwhile, and the pen keeps none.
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
