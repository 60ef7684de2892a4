// The pixels of the screen. For each frame it receives all stamps, and finds the differences to the last frame by
// itself. So other code doesn't have to report changes, and an unchanged frame draws nothing. The pixels below all
// moving stamps are stored, so that they are not drawn again in each frame.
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
  // `planeSize` is the size of the plane, and `density` the number of pixels per unit.
  FrameBuffer(Vector2 planeSize, float density);

  Vector2 PlaneSize() const { return _planeSize; }
  float Density() const { return _density; }
  const Ref<Surface>& Pixels() const { return _pixels; }

  // The stamps must be ordered from back to front. Returns the rectangles that were drawn again. They are valid until
  // the next call.
  std::span<const PixelRect> Draw(std::span<const Stamp> stamps);
  // True if only little has changed in the last frame, such as a twinkling star.
  bool IsAlmostStill() const { return _isAlmostStill; }

 private:
  // A stamp with its place on the pixels.
  struct Placed {
    const Stamp* What;
    Affine ToPixels;
    Rect Bounds;
    bool IsOnWholePixels;
    bool HidesAllBelow;
    // The stamp fades between these two rows, unless they are equal.
    float GoneAt = 0;
    float OpaqueAt = 0;
  };

  // A stamp on one tile of the screen.
  struct Layer {
    int Place;  // the index among all stamps of the frame
    bool HidesAllBelow;
    Fingerprint Look;  // a hash of this stamp and everything below it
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
  // Returns nothing if a backdrop hides everything below that place.
  static std::optional<Fingerprint> LookBelow(int place, const Tile& tile);
  static Affine SurfaceToPixels(const Placed& placed);

  Vector2 _planeSize;
  float _density;
  Ref<Surface> _pixels;
  Affine _planeToPixels;
  int _columns;
  // The content of each tile in this frame, and in the last one.
  std::vector<Tile> _tiles;
  std::vector<Tile> _shownTiles;
  // For each tile, the unchanged part when it was last drawn. It is created for the second frame, because many frame
  // buffers draw only one.
  Ref<Surface> _ground;
  std::vector<Fingerprint> _groundLooks;
  std::vector<Placed> _placed;
  std::vector<PixelRect> _changes;
  std::vector<PixelRect> _pieces;
  bool _isAlmostStill = false;
};

}  // namespace platform
