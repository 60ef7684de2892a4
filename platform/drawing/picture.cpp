/*
 * Draws SVG pictures and bitmaps as surfaces of any requested size. The constructor of an SVG
 * reads only the attributes of its root element; the text is parsed on the first Check or
 * Rasterize. Rasterize then draws the whole picture, or cuts it into nine parts so that its
 * borders keep their proportions, and adds effects to items. One lock per SVG covers the parsing,
 * the drawing and the stored unsliced surface, so the private drawing methods rely on Rasterize to
 * hold it and to have called Read.
 */
#include "platform/drawing/picture.h"

#include <fmt/format.h>
#include <librsvg/rsvg.h>
#include <pango/pangocairo.h>

#include <array>
#include <atomic>
#include <mutex>

#include "platform/core/exception.h"
#include "platform/drawing/effects.h"
#include "platform/drawing/native.h"
#include "platform/drawing/stretched_part.h"

namespace platform {
namespace {

constexpr Vector2 ItemSquare{128, 128};
// Added on each side of the 128 units, so an item covers 152 x 152 units in all. At that size its
// outline takes 3.84 of these 12.
constexpr float ItemBleed = 12;
constexpr float ItemOutline = 0.03f;  // these two are shares of the item's size
constexpr float ItemShadowDrop = 0.04f;
constexpr float WidestOutline = 8;  // in units of the plane, so that outlines of large pictures don't get too thick
constexpr Color ItemWash = Color::FromRgba(0xFFC46A12);
constexpr Color ItemInk = Color::FromRgb(0x2B1D24);

// Atomic, because pictures may be created on several threads. The first one gets 1.
std::atomic<std::uint64_t> lastPictureSerial{0};

// Rounds to the nearest pixel, but never to 0, so that a surface always has an area. NaN gives 1
// too. The limit is applied before the cast, because a float too large for an int must not be
// converted.
int WholePixels(float length) {
  return length >= 1 ? static_cast<int>(std::min<float>(length + 0.5f, Surface::LongestSide)) : 1;
}

std::string EmojiAsDataAddress(std::string_view emoji) {
  Surface glyph(136, 128);
  const Pen pen(glyph);
  // Declared before the layout and the font, so that both are released while the lock is still
  // held. The lock is not recursive, so the calling thread must not have a FontUse already.
  const FontUse use(pen);
  const Owned<PangoLayout> layout(pango_cairo_create_layout(pen));
  // The only size that the font contains as bitmaps.
  const Owned<PangoFontDescription, pango_font_description_free> font(
      pango_font_description_from_string("Noto Color Emoji 109px"));
  pango_layout_set_font_description(layout.get(), font.get());
  pango_layout_set_text(layout.get(), emoji.data(), static_cast<int>(emoji.size()));
  pango_cairo_show_layout(pen, layout.get());
  const std::string png = glyph.EncodePng();
  const Owned<char, g_free> encoded(g_base64_encode(reinterpret_cast<const guchar*>(png.data()), png.size()));
  return std::string("data:image/png;base64,") + encoded.get();
}

// Replaces emoji by bitmaps, because the SVG library would draw emoji in a text in black.
void EmbedEmoji(std::string& svg) {
  constexpr std::string_view Scheme = "\"emoji:";
  for (std::size_t at = svg.find(Scheme); at != std::string::npos; at = svg.find(Scheme, at + 1)) {
    const std::size_t begin = at + Scheme.size();
    const std::size_t end = svg.find('"', begin);
    if (end == std::string::npos) return;
    // Both quotation marks stay. The new text is complete before the replacement starts, so the
    // view into the old one is no longer needed.
    svg.replace(at + 1, end - at - 1, EmojiAsDataAddress(std::string_view(svg).substr(begin, end - begin)));
  }
}

template <class T>
std::optional<T> RootAttribute(std::string_view svg, std::size_t root, std::string_view name) {
  const std::string opening = fmt::format("{}=\"", name);
  // Searches only up to the end of the root tag, so the same attribute on an inner element doesn't
  // count. A missing attribute gives nothing, while an unreadable one throws.
  const std::size_t at = svg.substr(0, svg.find('>', root)).find(opening, root);
  if (at == std::string_view::npos) return std::nullopt;
  const std::size_t begin = at + opening.size();
  const std::optional<T> value = T::Parse(svg.substr(begin, svg.find('"', begin) - begin));
  if (!value) throw Exception(fmt::format("line {}: bad {}", 1 + std::ranges::count(svg.substr(0, at), '\n'), name));
  return value;
}

PixelRect WholeOf(const Surface& surface) { return {0, 0, surface.Width(), surface.Height()}; }

Ref<Surface> Scaled(const Surface& source, Vector2 pixels) {
  auto scaled = Make<Surface>(WholePixels(pixels.X), WholePixels(pixels.Y));
  // A source 100 pixels wide is stretched down to 50, but goes to Cairo for 49. One side below
  // half is enough.
  if (2 * scaled->Width() >= source.Width() && 2 * scaled->Height() >= source.Height()) {
    StretchPart(source, WholeOf(source), *scaled, WholeOf(*scaled));
    return scaled;
  }
  // This filter of Cairo uses every pixel of the source, which matters when the picture shrinks to less than half.
  const Pen pen(*scaled);
  cairo_scale(pen, static_cast<double>(scaled->Width()) / source.Width(),
              static_cast<double>(scaled->Height()) / source.Height());
  // The scale must be set before this, because the source keeps the transform of this moment.
  // Extend and filter belong to the new source, so they come after it. Padding keeps transparency
  // from outside out of the edges.
  cairo_set_source_surface(pen, source.Native(), 0, 0);
  cairo_pattern_set_extend(cairo_get_source(pen), CAIRO_EXTEND_PAD);
  cairo_pattern_set_filter(cairo_get_source(pen), CAIRO_FILTER_GOOD);
  cairo_paint(pen);
  return scaled;
}

// The positions at which a length is cut into three parts. If the borders are too long, they share the length.
std::array<int, 4> SliceCuts(int length, int first, int last) {
  if (first + last <= length) return {0, first, length - last, length};
  // For a length of 10 with borders of 12 and 8, the cut is at 10 * 12 / 20 = 6, and the middle
  // part is empty.
  const int middle = length * first / (first + last);
  return {0, middle, middle, length};
}

}  // namespace

struct Picture::Svg {
  std::string File;
  std::mutex InUse;  // several sizes of the picture may be drawn at once
  std::string Text;  // only until it is parsed
  Owned<RsvgHandle> Handle;
  bool HasWords = false;

  // The caller must hold InUse. Works on a copy of the text, so that after a failure the next call
  // tries again and reports the same problem.
  void Read() {
    if (Handle) return;
    std::string svg = Text;
    EmbedEmoji(svg);
    HasWords = svg.find("<text") != std::string::npos;
    GError* error = nullptr;
    Handle.reset(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error));
    // Takes ownership first, so that the error is also freed when the exception leaves.
    const Owned<GError, g_error_free> failure(error);
    if (failure) throw Exception(File + ": " + g_strchomp(failure->message));
    Text = {};
  }
};

Picture::Picture(std::string svg, std::string_view variants, std::string file) try : _serial(++lastPictureSerial) {
  const std::size_t root = svg.find("<svg");
  const std::optional<Rect> box = root == std::string::npos ? std::nullopt : RootAttribute<Rect>(svg, root, "viewBox");
  if (!box || box->IsEmpty()) throw Exception("line 1: no <svg> with a viewBox");
  _slices = RootAttribute<Insets>(svg, root, "data-slices").value_or(Insets());
  _bleed = RootAttribute<Insets>(svg, root, "data-bleed").value_or(Insets());
  _softness = RootAttribute<Vector2>(svg, root, "data-soft").value_or(Vector2{1, 1}).X;
  _size = box->Size() - _bleed.Total();
  if (_size.X <= 0 || _size.Y <= 0) throw Exception("line 1: the bleed leaves nothing of the viewBox");
  // Only a square of exactly 128 units without slices and bleed is an item. The size is already
  // computed here, so the bleed set below lies outside of it.
  _isItem = box->Size() == ItemSquare && !IsSliced() && _bleed == Insets();
  if (_isItem) _bleed = {ItemBleed, ItemBleed, ItemBleed, ItemBleed};

  // Inserts right behind "<svg". Without the second attribute, the drawing would keep its
  // proportions instead of filling a stretched viewport.
  svg.insert(root + 4, fmt::format(R"( class="{}" preserveAspectRatio="none")", variants));
  _svg = std::make_unique<Svg>();
  // Copied and not moved, because the handler below still needs the name.
  _svg->File = file;
  _svg->Text = std::move(svg);
} catch (const Exception& problem) {
  throw Exception(file + ": " + problem.Message());
}

Picture::Picture(Ref<const Surface> bitmap)
    : _bitmap(std::move(bitmap)),
      _size{static_cast<float>(_bitmap->Width()), static_cast<float>(_bitmap->Height())},
      _serial(++lastPictureSerial) {}

// Defined here because Svg is incomplete in the header.
Picture::~Picture() = default;

void Picture::Check() const {
  if (!_svg) return;
  const std::lock_guard lock(_svg->InUse);
  _svg->Read();
}

// The factor for borders and bleed. With slices only at the left and right, the height decides: a
// picture of 100 x 40 drawn at 300 x 80 gets borders twice as large, and the middle takes the
// remaining width.
Vector2 Picture::BorderScale(Vector2 size) const {
  const Vector2 stretch{size.X / _size.X, size.Y / _size.Y};
  if (!IsSliced()) return stretch;
  if (_slices.Total().Y == 0) return {stretch.Y, stretch.Y};
  if (_slices.Total().X == 0) return {stretch.X, stretch.X};
  return {1, 1};
}

Rect Picture::Extent(const Rect& place) const {
  // Negative, so that Inset moves the sides outwards. An item drawn at 256 x 256 has a scale of 2
  // and grows by 24 on each side.
  const Vector2 scale = -BorderScale(place.Size());
  return place.Inset({_bleed.Left * scale.X, _bleed.Top * scale.Y, _bleed.Right * scale.X, _bleed.Bottom * scale.Y});
}

Ref<Surface> Picture::Rasterize(Vector2 size, float density) const {
  const auto inUse = _svg ? std::unique_lock(_svg->InUse) : std::unique_lock<std::mutex>();
  if (_svg) _svg->Read();
  const Vector2 pixels = Extent(Rect::Between({}, size)).Size() * density;
  Ref<Surface> surface = IsSliced() ? Sliced(pixels, BorderScale(size) * density) : Stretched(pixels);
  if (_isItem) {
    const float side = std::min(size.X, size.Y);
    AddWash(*surface, ItemWash);
    // The limit of 8 units takes effect from a side of about 267.
    AddOutline(*surface, std::min(side * ItemOutline, WidestOutline) * density, ItemInk);
    AddShadow(*surface, WholePixels(side * ItemShadowDrop * density), ItemInk.WithAlpha(0.25f));
  }
  // Comes last, because the effects change the pixels.
  surface->FindOutIfOpaque();
  return surface;
}

Ref<Surface> Picture::Stretched(Vector2 pixels) const {
  constexpr float AlwaysSharp = 100;  // pixels; in smaller pictures the missing sharpness would be visible
  if (_bitmap) return Scaled(*_bitmap, pixels);
  // With a softness of 4, a picture of 200 x 300 pixels is drawn at 100 x 150 and then enlarged.
  // Its shorter side allows only a reduction of 2, and below 100 pixels there is none.
  const float reduction = std::max(std::min(_softness, std::min(pixels.X, pixels.Y) / AlwaysSharp), 1.0f);
  Ref<Surface> drawn = Drawn(pixels / reduction);
  return reduction > 1 ? Scaled(*drawn, pixels) : drawn;
}

Ref<Surface> Picture::Drawn(Vector2 pixels) const {
  auto surface = Make<Surface>(WholePixels(pixels.X), WholePixels(pixels.Y));
  const Pen pen(*surface);
  // The bleed of an item is only room for its outline. It is not part of the view box.
  const double margin = _isItem ? ItemBleed / (ItemSquare.X + 2 * ItemBleed) : 0;
  // On a surface of 152 pixels, the margin of 12 / 152 gives a viewport of 128 that starts at 12.
  const RsvgRectangle viewport{surface->Width() * margin, surface->Height() * margin,
                               surface->Width() * (1 - 2 * margin), surface->Height() * (1 - 2 * margin)};
  std::optional<FontUse> fonts;
  // Pictures without text skip this lock, which all threads share.
  if (_svg->HasWords) fonts.emplace(pen);
  rsvg_handle_render_document(_svg->Handle.get(), pen, &viewport, nullptr);
  return surface;
}

Ref<Surface> Picture::Sliced(Vector2 pixels, Vector2 scale) const {
  const Vector2 natural = (_size + _bleed.Total()) * scale;
  // The stored surface fits as long as the border scale stays the same, so a picture that only
  // gets wider is not drawn again. The sizes are comparable because Stretched rounds in the same
  // way.
  if (!_unsliced || _unsliced->Width() != WholePixels(natural.X) || _unsliced->Height() != WholePixels(natural.Y)) {
    _unsliced = Stretched(natural);
  }
  const auto border = [](float slice, float bleed, float by) {
    // The bleed next to a border belongs to it. Without a border it is stretched together with the
    // middle.
    return slice > 0 ? WholePixels((slice + bleed) * by) : 0;
  };
  const int left = border(_slices.Left, _bleed.Left, scale.X), right = border(_slices.Right, _bleed.Right, scale.X);
  const int top = border(_slices.Top, _bleed.Top, scale.Y), bottom = border(_slices.Bottom, _bleed.Bottom, scale.Y);

  auto surface = Make<Surface>(WholePixels(pixels.X), WholePixels(pixels.Y));
  // Source and target use the same border lengths, so borders are copied without scaling unless
  // one of the surfaces is too short for them.
  const auto fromX = SliceCuts(_unsliced->Width(), left, right), toX = SliceCuts(surface->Width(), left, right);
  const auto fromY = SliceCuts(_unsliced->Height(), top, bottom), toY = SliceCuts(surface->Height(), top, bottom);
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      const auto cell = [&](const std::array<int, 4>& x, const std::array<int, 4>& y) {
        return PixelRect{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
      };
      // Without upper and lower borders, the first and last rows have a height of 0, so
      // StretchPart also receives empty rectangles.
      StretchPart(*_unsliced, cell(fromX, fromY), *surface, cell(toX, toY));
    }
  }
  return surface;
}

}  // namespace platform
