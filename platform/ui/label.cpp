/*
 * Turns a text with tags into a surface in three stages, and keeps the result of each until its
 * inputs change. Parsed reads the markup, LaidOutIn arranges it for a given room, and Draw fetches
 * the pixels of that layout. Measuring, finding pictures and drawing all go through LaidOutIn and
 * so share its layouts. A changed source discards the layouts, and a changed key leads to new
 * pixels.
 */
#include "platform/ui/label.h"

#include "platform/drawing/fingerprint.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"
#include "platform/ui/theme.h"

namespace platform {
namespace {

std::uint64_t NumberOf(const std::string& text) { return std::hash<std::string>()(text); }

}  // namespace

void Label::SetText(std::string text) {
  if (text == _text) return;
  _text = std::move(text);
  InvalidateLayout();
}

void Label::SetStyle(std::string style) {
  _style = std::move(style);
  InvalidateLayout();
}

const RichText& Label::Parsed() {
  // Alpha is left out here and in the shade in Draw, so a label that fades needs no new parsing or
  // pixels.
  const platform::Color color = Color().WithAlpha(1);
  if (_source && _source->Text == _text && _source->Style == _style && _source->Size == _size &&
      _source->Color == color) {
    return _parsed;
  }
  const TextStyles& styles = TheTheme().TextStyles;
  Lettering lettering;
  styles.Apply(_style, lettering);
  if (_size > 0) lettering.Size = _size;
  if (color != platform::Color::White()) lettering.Color = color;
  _source = {_text, _style, _size, color};
  // These belong to the old text. LaidOutIn compares only the boxes and would reuse them.
  _laid = {};
  return _parsed = ParseMarkup(_text, lettering, styles);
}

const Label::Laid& Label::LaidOutIn(Vector2 room) {
  constexpr float Any = TextBox::Unbounded;
  const RichText& text = Parsed();
  const std::array<Vector2, 3> rooms{{{Any, Any}, {room.X, Any}, room}};
  TextBox box{.Wraps = _wraps,
              .SmallestScale = std::clamp(_smallestScale, 0.1f, 1.0f),
              .Alignment = Fraction().X,
              .LineHeight = _lineHeight,
              .Language = TheLocalization().Current().Code};
  // Tries the loosest limits first and stops at a layout that fits the room within half a unit. In
  // a room of 200 by 50, a line of 150 by 30 is taken at once. One of 500 by 30 is limited to a
  // width of 200, and if that makes it 90 high, the third step limits the height too. If the
  // limits already equal the room, as happens in Measure, the later steps are skipped.
  for (std::size_t step = 0;; ++step) {
    box.Size = rooms[step];
    std::optional<Laid>& laid = _laid[step];
    // Overwrites the slot, so a reference returned earlier is only good until a call with another
    // room or a changed text.
    if (!laid || laid->Box != box) laid = Laid{box, TextLayout(text, box), KeyOf(box)};
    const Vector2 excess = laid->Layout.Size() - room;
    if (box.Size == room || step + 1 == rooms.size() || (excess.X <= 0.5f && excess.Y <= 0.5f)) return *laid;
  }
}

std::uint64_t Label::KeyOf(const TextBox& box) const {
  // Reads _source, so Parsed must have run before, as it has in LaidOutIn.
  return Fingerprint()
      .Add(NumberOf(_source->Text), NumberOf(_source->Style), _source->Size, _source->Color)
      .Add(box.Size, int{box.Wraps}, box.SmallestScale, box.Alignment, box.LineHeight, NumberOf(box.Language))
      .Value();
}

Vector2 Label::Fraction() const {
  const Vector2 fraction = FractionOf(_align);
  return {_isMirrored ? 1 - fraction.X : fraction.X, fraction.Y};
}

Vector2 Label::CornerOf(const TextLayout& layout) const {
  // Puts the same fraction of the node and of the layout on one point. In a node from 0 to 200, a
  // centred layout 80 wide starts at 60, and one 260 wide at -30, so it sticks out equally on both
  // sides.
  return GetNode().LocalRect().At(Fraction()) - layout.Size() * Fraction();
}

std::optional<InlinePicture> Label::PictureAt(Vector2 worldPoint) {
  const std::optional<Vector2> point = GetNode().ToLocal(worldPoint);
  if (!point) return std::nullopt;
  const Vector2 corner = CornerOf(Placed());
  // The layout has its origin at the corner, which is therefore subtracted for the search and
  // added again for the place in the world.
  std::optional<InlinePicture> picture = Placed().PictureAt(*point - corner, _visibleCharacters);
  if (picture) picture->Place = (GetNode().WorldTransform() * Affine::Translation(corner)).Bounds(picture->Place);
  return picture;
}

Rect Label::WorldRectOfWords() {
  const Vector2 corner = CornerOf(Placed());
  return GetNode().WorldTransform().Bounds(Rect::Between(corner, corner + Placed().Size()));
}

float Label::WorldSizeOfSmallestLetters() { return Placed().SizeOfSmallestLetters() * GetNode().WorldScale().Y; }

void Label::Draw(Sheet& sheet) {
  if (_text.empty()) return;
  const Laid& laid = LaidOutIn(GetNode().Size());
  const float density = SurfaceDensity(sheet);
  const Tint shade{.Multiply = Shade().WithAlpha(1)};
  const std::uint64_t key = Fingerprint().Add(laid.Key, density, _visibleCharacters, shade).Value();
  if (_pixelsKey != key) {
    _pixels = Pixels(laid.Layout, density, shade, key);
    // The key is not stored yet, so the next Draw asks again.
    if (!_pixels) return;  // the surface is not drawn yet
    _pixelsKey = key;
  }
  sheet.Add({.Source = _pixels,
             .Area = laid.Layout.Extent(density),
             .Transform = Affine::Translation(CornerOf(laid.Layout))});
}

Ref<const Surface> Label::Pixels(const TextLayout& layout, float density, const Tint& shade, std::uint64_t key) const {
  Pictures& pictures = TheTheme().Pictures;
  std::optional<std::vector<TextLayout::Inlay>> inlays = layout.Inlays(pictures, density, _visibleCharacters);
  if (!inlays) return nullptr;
  return pictures.OrderedWords(
      key,
      [&layout, density, shade, visible = _visibleCharacters, inlays = std::move(*inlays)]() -> Ref<const Surface> {
        Ref<Surface> drawn = layout.Rasterize(inlays, density, visible);
        return shade == Tint() ? drawn : Tinted(*drawn, shade);
      });
}

Wish Label::Measure(int axis) {
  // The height depends on the node's current width, so the width must be settled before the height
  // is measured.
  const Vector2 room{axis == 0 ? TextBox::Unbounded : GetNode().Size().X, TextBox::Unbounded};
  return {.Preferred = LaidOutIn(room).Layout.Size()[axis]};
}

void Label::Check(Problems& problems) const {
  Lettering lettering;
  if (!TheTheme().TextStyles.Apply(_style, lettering)) problems.Add("there is no text style \"" + _style + "\"");
  for (const RichText::Span& span : ParseMarkup(_text, lettering, TheTheme().TextStyles).Spans) {
    if (span.Picture) TheTheme().Pictures.Get(*span.Picture);
  }
}

void Label::Describe(Description<Label>& type) {
  type.Base<Graphic>()
      .Members<&Label::_text, &Label::_style, &Label::_size, &Label::_align, &Label::_wraps, &Label::_smallestScale,
               &Label::_lineHeight, &Label::_visibleCharacters>()
      .Tagged(Shorthand{"_text"});
}

}  // namespace platform
