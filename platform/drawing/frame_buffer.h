// The pixels of the screen. It is given all of a frame's stamps every time and finds out by itself where they differ
// from the last frame's, so nothing has to report that it moved, and a frame at rest touches no pixel.
#pragma once

#include <span>
#include <vector>

#include "platform/drawing/fingerprint.h"
#include "platform/drawing/stamp.h"

namespace platform {

class Pen;

class FrameBuffer {
 public:
  // A plane of that size, with `density` pixels to a unit.
  FrameBuffer(Vector2 planeSize, float density);

  Vector2 PlaneSize() const { return _planeSize; }
  float Density() const { return _density; }
  const Ref<Surface>& Pixels() const { return _pixels; }

  // Stamps come back to front. Returns the rectangles that were drawn anew, valid until the next call.
  std::span<const PixelRect> Draw(std::span<const Stamp> stamps);

 private:
  // A stamp as it falls on the pixels.
  struct Placed {
    const Stamp* What;
    Affine ToPixels;
    Rect Bounds;
    bool IsOnWholePixels;
    bool HidesAllBelow;
    // The rows between which it fades, unless they are the same.
    float GoneAt = 0;
    float OpaqueAt = 0;
  };

  void Place(const Stamp& stamp);
  void AddRows(Placed placed, float from, float to);
  void FindChanges();
  void CutIntoPieces();
  void Redraw(const PixelRect& rect) const;
  void Paint(const Pen& pen, const Placed& placed, const Rect& within) const;
  static Affine SurfaceToPixels(const Placed& placed);

  Vector2 _planeSize;
  float _density;
  Ref<Surface> _pixels;
  Affine _planeToPixels;
  int _columns;
  // For each tile of the screen, what is drawn there and what was.
  std::vector<Fingerprint> _tiles;
  std::vector<Fingerprint> _shownTiles;
  std::vector<Placed> _placed;
  std::vector<PixelRect> _changes;
  std::vector<PixelRect> _pieces;
};

}  // namespace platform
