#include "platform/drawing/frame_buffer.h"

#include <tbb/parallel_for_each.h>

#include <cstring>
#include <numbers>

#include "platform/drawing/native.h"
#include "platform/drawing/turned_surface.h"

namespace platform {
namespace {

constexpr int TileSide = 32;
constexpr Color EmptyScreen = Color::FromRgb(0x0C2230);
constexpr Fingerprint Nothing = Fingerprint().Add(0);  // different from the hash of any tile

int TilesFor(int pixels) { return (pixels + TileSide - 1) / TileSide; }
Vector2 Rounded(Vector2 point) { return {std::floor(point.X + 0.5f), std::floor(point.Y + 0.5f)}; }
Rect Rounded(const Rect& rect) { return Rect::Between(Rounded(rect.Min()), Rounded(rect.Max())); }
Vector2 SizeOf(const Surface& surface) {
  return {static_cast<float>(surface.Width()), static_cast<float>(surface.Height())};
}

Rect AsRect(const PixelRect& rect) {
  return {static_cast<float>(rect.Left), static_cast<float>(rect.Top), static_cast<float>(rect.Width),
          static_cast<float>(rect.Height)};
}

PixelRect AsPixels(const Rect& rect) {
  return {static_cast<int>(rect.X), static_cast<int>(rect.Y), static_cast<int>(rect.Width),
          static_cast<int>(rect.Height)};
}

bool Covers(const Rect& outer, const Rect& inner) {
  return outer.X <= inner.X && outer.Y <= inner.Y && outer.Max().X >= inner.Max().X && outer.Max().Y >= inner.Max().Y;
}

void Copy(const Surface& from, Surface& to, const PixelRect& rect) {
  for (int row = rect.Top; row < rect.Top + rect.Height; ++row) {
    const std::ptrdiff_t start = std::ptrdiff_t{row} * to.Width() + rect.Left;
    std::memcpy(&to.Pixels()[start], &from.Pixels()[start], rect.Width * sizeof(std::uint32_t));
  }
}

void SetTransform(const Pen& pen, const Affine& by) {
  const cairo_matrix_t matrix{by.XAxis.X, by.XAxis.Y, by.YAxis.X, by.YAxis.Y, by.Origin.X, by.Origin.Y};
  cairo_set_matrix(pen, &matrix);
}

void ClipTo(const Pen& pen, const Rect& rect) {
  cairo_rectangle(pen, rect.X, rect.Y, rect.Width, rect.Height);
  cairo_clip(pen);
}

void ClipToSweep(const Pen& pen, const Stamp& stamp) {
  constexpr double Degree = std::numbers::pi / 180;
  const Vector2 center = stamp.Area.Center();
  const double from = std::min(stamp.SweepStart, stamp.SweepStart + stamp.Sweep) * Degree;
  cairo_move_to(pen, center.X, center.Y);
  cairo_arc(pen, center.X, center.Y, stamp.Area.Size().Length(), from, from + std::abs(stamp.Sweep) * Degree);
  cairo_clip(pen);
}

void ForEachTile(const PixelRect& rect, int columns, const auto& visit) {
  for (int row = rect.Top / TileSide; row < TilesFor(rect.Top + rect.Height); ++row) {
    for (int column = rect.Left / TileSide; column < TilesFor(rect.Left + rect.Width); ++column)
      visit(row * columns + column);
  }
}

bool IsSwept(const Stamp& stamp) { return std::abs(stamp.Sweep) < 360; }
bool IsUpright(const Affine& transform) { return transform.XAxis.Y == 0 && transform.YAxis.X == 0; }

}  // namespace

FrameBuffer::FrameBuffer(Vector2 planeSize, float density)
    : _planeSize(planeSize),
      _density(density),
      _pixels(Make<Surface>(std::lround(planeSize.X * density), std::lround(planeSize.Y * density))),
      _planeToPixels{{density, 0}, {0, -density}, {0, SizeOf(*_pixels).Y}},
      _columns(TilesFor(_pixels->Width())),
      _tiles(_columns * TilesFor(_pixels->Height())),
      _shownTiles(_tiles.size(), Tile{{0, false, Nothing}}),
      _groundLooks(_tiles.size(), Nothing) {}

std::span<const PixelRect> FrameBuffer::Draw(std::span<const Stamp> stamps) {
  if (!_ground && !_placed.empty()) _ground = Make<Surface>(_pixels->Width(), _pixels->Height());
  _placed.clear();
  for (Tile& tile : _tiles) tile.clear();
  for (const Stamp& stamp : stamps) Place(stamp);
  FindChanges();
  CutIntoPieces();
  int changed = 0;
  for (const PixelRect& rect : _changes) changed += rect.Width * rect.Height;
  _isAlmostStill = changed < _pixels->Width() * _pixels->Height() / 8;
  if (_isAlmostStill) {  // waking other cores would cost more than it saves
    for (const PixelRect& piece : _pieces) Redraw(piece);
  } else {
    tbb::parallel_for_each(_pieces, [this](const PixelRect& piece) { Redraw(piece); });
  }
  std::swap(_tiles, _shownTiles);
  return _changes;
}

void FrameBuffer::Place(const Stamp& stamp) {
  Affine toPixels = _planeToPixels * stamp.Transform;
  const Rect area = toPixels.Bounds(stamp.Area);
  // After a transform that cannot be inverted, Cairo stops drawing completely. These tests are also false for NaN.
  const bool isSane = area.Width > 0.05f && area.Height > 0.05f && area.Width + area.Height < 1e6f &&
                      std::isfinite(area.X + area.Y) && toPixels.Inverse();
  if (!isSane || !(stamp.Paint.A > 0) || stamp.Part.IsEmpty() || stamp.Sweep == 0) return;

  // A surface at its original size is moved to whole pixels, because it then stays sharp and only has to be copied.
  const Vector2 excess = stamp.Source ? area.Size() - SizeOf(*stamp.Source) : Vector2();
  const bool snaps = IsUpright(toPixels) && std::abs(excess.X) < 1.5f && std::abs(excess.Y) < 1.5f;
  if (snaps && stamp.Source) {
    const Vector2 size = SizeOf(*stamp.Source);
    toPixels.XAxis.X = std::copysign(size.X / stamp.Area.Width, toPixels.XAxis.X);
    toPixels.YAxis.Y = std::copysign(size.Y / stamp.Area.Height, toPixels.YAxis.Y);
    toPixels.Origin = Rounded(area.Center() - size / 2) + size / 2 - toPixels.ApplyToDirection(stamp.Area.Center());
  }

  const Rect screen = Rect::Between({}, SizeOf(*_pixels));
  const Rect clip = Rounded(_planeToPixels.Bounds(stamp.Clip));
  const Rect painted = toPixels.Bounds(stamp.Part);
  const Rect bounds = Rounded(snaps ? painted : painted.Grown(1)).Intersection(clip).Intersection(screen);
  if (bounds.IsEmpty()) return;
  const bool isSolid = stamp.Paint.A >= 1 && !stamp.AddsLight && (!stamp.Source || stamp.Source->IsOpaque());

  const Rect unfaded = Rounded(_planeToPixels.Bounds(stamp.Unfaded));
  const float top = std::clamp(unfaded.Y, bounds.Y, bounds.Max().Y);
  const float bottom = std::clamp(unfaded.Max().Y, top, bounds.Max().Y);
  AddRows({&stamp, toPixels, bounds, snaps, isSolid && snaps && !IsSwept(stamp)}, top, bottom);
  AddRows({&stamp, toPixels, bounds, snaps, false, clip.Y, unfaded.Y}, bounds.Y, top);
  AddRows({&stamp, toPixels, bounds, snaps, false, clip.Max().Y, unfaded.Max().Y}, bottom, bounds.Max().Y);
}

void FrameBuffer::AddRows(Placed placed, float from, float to) {
  if (from >= to) return;
  Rect& bounds = placed.Bounds;
  bounds = {bounds.X, from, bounds.Width, to - from};
  _placed.push_back(placed);

  const Stamp& stamp = *placed.What;
  const Rect screen = Rect::Between({}, SizeOf(*_pixels));
  const std::uint64_t look = Fingerprint()
                                 .Add(stamp.Source ? stamp.Source->Serial() : 0, stamp.Paint, stamp.Area, stamp.Part)
                                 .Add(stamp.SweepStart, stamp.Sweep, placed.ToPixels, bounds, int{stamp.AddsLight})
                                 .Add(placed.GoneAt, placed.OpaqueAt)
                                 .Value();
  const int right = TilesFor(static_cast<int>(bounds.Max().X)), bottom = TilesFor(static_cast<int>(bounds.Max().Y));
  for (int row = static_cast<int>(bounds.Y) / TileSide; row < bottom; ++row) {
    for (int column = static_cast<int>(bounds.X) / TileSide; column < right; ++column) {
      Tile& tile = _tiles[row * _columns + column];
      // Everything below a backdrop is ignored, so changes there don't cause drawing.
      const PixelRect pixels{column * TileSide, row * TileSide, TileSide, TileSide};
      const bool hidesAll = placed.HidesAllBelow && Covers(bounds, AsRect(pixels).Intersection(screen));
      if (hidesAll) tile.clear();
      tile.push_back({static_cast<int>(_placed.size()) - 1, hidesAll, LookOf(tile).Add(look)});
    }
  }
}

// Combines neighbouring changed tiles into strips, and a strip with the one above it if both have the same sides.
void FrameBuffer::FindChanges() {
  _changes.clear();
  for (int row = 0; row * TileSide < _pixels->Height(); ++row) {
    const auto changed = [&](int column) {
      const int tile = row * _columns + column;
      return column < _columns && LookOf(_tiles[tile]) != LookOf(_shownTiles[tile]);
    };
    for (int column = 0; column < _columns; ++column) {
      if (!changed(column)) continue;
      PixelRect strip{column * TileSide, row * TileSide, 0, 0};
      while (changed(column)) ++column;
      strip.Width = std::min(column * TileSide, _pixels->Width()) - strip.Left;
      strip.Height = std::min(TileSide, _pixels->Height() - strip.Top);
      const auto above = std::ranges::find_if(_changes, [&strip](const PixelRect& rect) {
        return rect.Left == strip.Left && rect.Width == strip.Width && rect.Top + rect.Height == strip.Top;
      });
      if (above == _changes.end()) {
        _changes.push_back(strip);
      } else {
        above->Height += strip.Height;
      }
    }
  }
}

Affine FrameBuffer::SurfaceToPixels(const Placed& placed) {
  const Rect& area = placed.What->Area;
  const Vector2 size = SizeOf(*placed.What->Source);
  return placed.ToPixels * Affine{{area.Width / size.X, 0}, {0, -area.Height / size.Y}, area.At({0, 1})};
}

// Cuts the changes into small pieces, so that all cores have work.
void FrameBuffer::CutIntoPieces() {
  constexpr int Rows = 2 * TileSide;
  _pieces.clear();
  for (const PixelRect& rect : _changes) {
    for (int top = 0; top < rect.Height; top += Rows)
      _pieces.push_back({rect.Left, rect.Top + top, rect.Width, std::min(Rows, rect.Height - top)});
  }
}

void FrameBuffer::Redraw(const PixelRect& rect) {
  const Pen pen(*_pixels);
  const Rect within = AsRect(rect);
  const auto backdrop = std::find_if(_placed.rbegin(), _placed.rend(), [&within](const Placed& placed) {
    return placed.HidesAllBelow && Covers(placed.Bounds, within);
  });
  const int all = static_cast<int>(_placed.size()), lowest = static_cast<int>(_placed.rend() - backdrop) - 1;
  const int firstNew = _ground ? FirstThatIsNew(rect) : 0;
  if (lowest >= firstNew) return Paint(pen, rect, lowest, all);
  if (_ground && HasGround(rect, firstNew)) {
    Copy(*_ground, *_pixels, rect);
  } else {
    if (lowest < 0) {
      pen.Use(EmptyScreen);
      cairo_rectangle(pen, within.X, within.Y, within.Width, within.Height);
      cairo_fill(pen);
    }
    Paint(pen, rect, std::max(lowest, 0), firstNew);
    if (_ground) KeepGround(rect, firstNew);
  }
  Paint(pen, rect, firstNew, all);
}

int FrameBuffer::FirstThatIsNew(const PixelRect& rect) const {
  int first = static_cast<int>(_placed.size());
  ForEachTile(rect, _columns, [&](int index) {
    const Tile& tile = _tiles[index];
    const auto [now, before] = std::ranges::mismatch(tile, _shownTiles[index], {}, &Layer::Look, &Layer::Look);
    if (now != tile.end()) first = std::min(first, now->Place);
  });
  return first;
}

bool FrameBuffer::HasGround(const PixelRect& rect, int upTo) const {
  bool isThere = true;
  ForEachTile(rect, _columns, [&](int index) {
    const std::optional<Fingerprint> look = LookBelow(upTo, _tiles[index]);
    isThere &= !look || _groundLooks[index] == *look;
  });
  return isThere;
}

void FrameBuffer::KeepGround(const PixelRect& rect, int upTo) {
  Copy(*_pixels, *_ground, rect);
  ForEachTile(rect, _columns,
              [&](int index) { _groundLooks[index] = LookBelow(upTo, _tiles[index]).value_or(Nothing); });
}

std::optional<Fingerprint> FrameBuffer::LookBelow(int place, const Tile& tile) {
  const auto end = std::ranges::lower_bound(tile, place, {}, &Layer::Place);
  if (end != tile.begin()) return std::prev(end)->Look;
  return end != tile.end() && end->HidesAllBelow ? std::nullopt : std::optional(Fingerprint());
}

void FrameBuffer::Paint(const Pen& pen, const PixelRect& rect, int from, int upTo) const {
  const Rect within = AsRect(rect);
  for (const Placed& placed : std::span(_placed).subspan(from, upTo - from)) {
    if (placed.Bounds.Overlaps(within)) Paint(pen, placed, within);
  }
}

void FrameBuffer::Paint(const Pen& pen, const Placed& placed, const Rect& within) const {
  const Stamp& stamp = *placed.What;
  const Rect seen = placed.Bounds.Intersection(within);
  const bool isWhole = stamp.Part == stamp.Area && !IsSwept(stamp) && placed.GoneAt == placed.OpaqueAt;
  if (stamp.Source && isWhole && !IsUpright(placed.ToPixels)) {
    TurnedSurface{*stamp.Source, SurfaceToPixels(placed), stamp.Paint.A, stamp.AddsLight}.PaintOn(*_pixels,
                                                                                                  AsPixels(seen));
    return;
  }
  const bool repeats = !Covers(stamp.Area.Grown(0.01f), stamp.Part);
  cairo_save(pen);
  ClipTo(pen, seen);
  SetTransform(pen, placed.ToPixels);
  // A whole surface needs no clipping, because it has smooth edges. Clipping to a slanted shape takes several times as
  // long.
  if (!placed.IsOnWholePixels && (!stamp.Source || stamp.Part != stamp.Area)) ClipTo(pen, stamp.Part);
  if (IsSwept(stamp)) ClipToSweep(pen, stamp);
  if (stamp.AddsLight) cairo_set_operator(pen, CAIRO_OPERATOR_ADD);
  pen.Use(stamp.Paint);
  if (stamp.Source) {
    Affine surfaceToPixels = SurfaceToPixels(placed);
    if (placed.IsOnWholePixels) {
      // Cairo copies pixels directly only if these numbers are exact integers.
      for (Vector2* part : {&surfaceToPixels.XAxis, &surfaceToPixels.YAxis, &surfaceToPixels.Origin})
        *part = Rounded(*part);
    }
    SetTransform(pen, surfaceToPixels);
    cairo_set_source_surface(pen, stamp.Source->Native(), 0, 0);
    cairo_pattern_t* const source = cairo_get_source(pen);
    cairo_pattern_set_filter(source, placed.IsOnWholePixels ? CAIRO_FILTER_NEAREST : CAIRO_FILTER_BILINEAR);
    if (repeats) cairo_pattern_set_extend(source, CAIRO_EXTEND_REPEAT);
  }
  const float alpha = stamp.Source ? stamp.Paint.A : 1;
  if (placed.GoneAt == placed.OpaqueAt) {
    cairo_paint_with_alpha(pen, alpha);
  } else {
    const Owned<cairo_pattern_t, cairo_pattern_destroy> fade(
        cairo_pattern_create_linear(0, placed.GoneAt, 0, placed.OpaqueAt));
    cairo_pattern_add_color_stop_rgba(fade.get(), 0, 0, 0, 0, 0);
    cairo_pattern_add_color_stop_rgba(fade.get(), 1, 0, 0, 0, alpha);
    cairo_identity_matrix(pen);
    cairo_mask(pen, fade.get());
  }
  cairo_restore(pen);
}

}  // namespace platform
