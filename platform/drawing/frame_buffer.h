// The pixels of the screen. It is given all of a frame's stamps every time and finds out by itself where they differ
// from the last frame's, so nothing has to report that it moved, and a frame at rest touches no pixel. What lies still
// below all that moves is kept, and not painted anew in each frame.
#pragma once

#include <optional>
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

  // A stamp on a tile of the screen.
  struct Layer {
    int Place;  // among all of the frame
    bool HidesAllBelow;
    Fingerprint Look;  // with all below it
  };
  using Tile = std::vector<Layer>;

  void Place(const Stamp& stamp);
  void AddRows(Placed placed, float from, float to);
  void FindChanges();
  void CutIntoPieces();
  void Redraw(const PixelRect& rect);
  int FirstThatIsNew(const PixelRect& rect) const;
  bool HasGround(const PixelRect& rect, int upTo) const;
  void KeepGround(const PixelRect& rect, int upTo);
  void Paint(const Pen& pen, const PixelRect& rect, int from, int upTo) const;
  void Paint(const Pen& pen, const Placed& placed, const Rect& within) const;
  static Fingerprint LookOf(const Tile& tile) { return tile.empty() ? Fingerprint() : tile.back().Look; }
  // Absent where a backdrop hides what lies below that place.
  static std::optional<Fingerprint> LookBelow(int place, const Tile& tile);
  static Affine SurfaceToPixels(const Placed& placed);

  Vector2 _planeSize;
  float _density;
  Ref<Surface> _pixels;
  Affine _planeToPixels;
  int _columns;
  // What is drawn on each tile, and what was.
  std::vector<Tile> _tiles;
  std::vector<Tile> _shownTiles;
  // Of each tile, what lay still when it was last drawn. It comes with the second frame: many pictures have but one.
  Ref<Surface> _ground;
  std::vector<Fingerprint> _groundLooks;
  std::vector<Placed> _placed;
  std::vector<PixelRect> _changes;
  std::vector<PixelRect> _pieces;
};

}  // namespace platform
