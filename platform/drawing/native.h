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

// Draws on a surface for as long as it lives.
class Pen {
 public:
  explicit Pen(Surface& target) : _context(cairo_create(target.Native())) {}
  operator cairo_t*() const { return _context.get(); }

  void Use(Color color) const { cairo_set_source_rgba(*this, color.R, color.G, color.B, color.A); }

 private:
  Owned<cairo_t, cairo_destroy> _context;
};

}  // namespace platform
