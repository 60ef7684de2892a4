// Owners for what the C libraries hand out. For .cpp files that draw with Cairo themselves.
#pragma once

#include <cairo.h>
#include <glib-object.h>

#include <memory>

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

}  // namespace platform
