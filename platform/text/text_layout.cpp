/*
 * Breaks a rich text into lines that fit a box, and draws them into a surface with outlines,
 * shadows and pictures. The constructor shapes the text with Pango, makes it smaller until it
 * fits, and then improves the line breaks. Each Shape rebuilds the runs, which hold positions at
 * full size with y pointing down, while _size and the results for callers include _scale. For
 * drawing, Inlays first gets the pictures, and Rasterize then needs them with the same density and
 * the same number of visible characters.
 */
#include "platform/text/text_layout.h"

#include <pango/pangocairo.h>

#include <algorithm>
#include <cctype>
#include <utility>

#include "platform/drawing/native.h"
#include "platform/drawing/pictures.h"
#include "platform/text/characters.h"

namespace platform {
namespace {

// These are fractions of the font size.
constexpr float CapitalsMiddle = 0.34f;
constexpr float PictureSide = 1.2f;
// Pictures between words extend into the space between the lines. All lines of such a text have the same distance.
constexpr float PictureSideAmongWords = 1.03f;
constexpr float OutlineWidth = 0.075f;
constexpr float ShadowDrop = 0.06f;
constexpr float RuleWidth = 0.08f;

constexpr float ShrinkStep = 0.94f;

// A picture counts as tapped up to this distance from its centre, as a multiple of its width, because fingers are wider
// than pictures.
constexpr float ReachOfPicture = 0.9f;

// The upper limit keeps the product within an int: 100,000 times 1024 is about 102 million.
int ToPango(float length) { return static_cast<int>(std::clamp(length, 0.0f, 1e5f) * PANGO_SCALE); }
float FromPango(int length) { return static_cast<float>(length) / PANGO_SCALE; }

Owned<PangoLayout> NewUnhintedLayout(const std::string& language) {
  // Without hinting, the line breaks don't depend on the size of the window.
  const Owned<PangoContext> context(pango_font_map_create_context(pango_cairo_font_map_get_default()));
  const Owned<cairo_font_options_t, cairo_font_options_destroy> options(cairo_font_options_create());
  cairo_font_options_set_hint_style(options.get(), CAIRO_HINT_STYLE_NONE);
  cairo_font_options_set_hint_metrics(options.get(), CAIRO_HINT_METRICS_OFF);
  pango_cairo_context_set_font_options(context.get(), options.get());
  pango_context_set_round_glyph_positions(context.get(), false);
  pango_context_set_language(context.get(), pango_language_from_string(language.c_str()));
  // The layout holds its own reference to the context, so the context may be released here.
  return Owned<PangoLayout>(pango_layout_new(context.get()));
}

// Goes back at least one byte, and then on to the first byte of that character. From 0 it stays at
// 0.
std::size_t BeginOfCharacterBefore(std::size_t place, std::string_view text) {
  while (place > 0 && !BeginsCodePoint(text[--place])) continue;
  return place;
}

Owned<PangoAttrList, pango_attr_list_unref> AttributesOf(const RichText& text) {
  Owned<PangoAttrList, pango_attr_list_unref> attributes(pango_attr_list_new());
  pango_attr_list_insert(attributes.get(), pango_attr_font_features_new("lnum"));
  std::size_t begin = 0;
  // May wrap around after 65,535 spans, but neighbours still differ, and that is enough to
  // separate them.
  guint16 number = 0;
  bool isBehindAWord = false;
  for (const RichText::Span& span : text.Spans) {
    const auto add = [&](PangoAttribute* attribute, std::size_t from) {
      // Pango counts in bytes, just like the ends of the spans. The list takes ownership of the
      // attribute.
      attribute->start_index = static_cast<guint>(from);
      attribute->end_index = static_cast<guint>(span.End);
      pango_attr_list_insert(attributes.get(), attribute);
    };
    const Owned<PangoFontDescription, pango_font_description_free> font(
        pango_font_description_from_string(span.Look.Font.c_str()));
    pango_font_description_set_absolute_size(font.get(), std::max(ToPango(span.Look.Size), PANGO_SCALE));
    if (span.Look.IsBold) pango_font_description_set_weight(font.get(), PANGO_WEIGHT_HEAVY);
    if (span.Look.IsItalic) pango_font_description_set_style(font.get(), PANGO_STYLE_ITALIC);
    add(pango_attr_font_desc_new(font.get()), begin);
    // This colour is never drawn. It is different for each span, so that Pango puts each span into a separate run.
    add(pango_attr_foreground_new(++number, 0, 0), begin);
    if (span.Picture) {
      // Reserves only a width, for example 43.2 at size 36. PlaceLines decides the height of the
      // line.
      const PangoRectangle room{0, 0, ToPango(span.Look.Size * PictureSide), 0};
      add(pango_attr_shape_new(&room, &room), begin);
      // Prevents a line break between a number and its coin.
      if (isBehindAWord) add(pango_attr_allow_breaks_new(false), BeginOfCharacterBefore(begin, text.Text));
    }
    begin = span.End;
    // False after a picture, so this doesn't forbid a break between two pictures in a row.
    isBehindAWord = !span.Picture && begin > 0 && !std::isspace(static_cast<unsigned char>(text.Text[begin - 1]));
  }
  return attributes;
}

bool IsEmojiFont(PangoFont* font) {
  const Owned<PangoFontDescription, pango_font_description_free> description(pango_font_describe(font));
  return std::string_view(pango_font_description_get_family(description.get())).ends_with("Emoji");
}

}  // namespace

// Glyphs with the same look on one line. The coordinates are for the full font size, and y points down.
struct TextLayout::Run {
  // Belongs to the Pango layout and is valid only until that is shaped again.
  const PangoGlyphItem* Glyphs;
  // Points into _text.Spans, which must not be changed while runs exist.
  const RichText::Span* Span;
  Vector2 Origin;  // the left end of the baseline
  float Width;
  float Middle;  // the middle of the line's capital letters, measured from the baseline

  // Hides the glyphs from this byte on but keeps their widths, so letters don't move while a text
  // appears bit by bit.
  Owned<PangoGlyphString, pango_glyph_string_free> Before(int byte) const {
    Owned<PangoGlyphString, pango_glyph_string_free> glyphs(pango_glyph_string_copy(Glyphs->glyphs));
    for (int index = 0; index < glyphs->num_glyphs; ++index) {
      // Clusters are counted from the start of the item, so its offset in the text is added.
      if (Glyphs->item->offset + glyphs->log_clusters[index] >= byte) glyphs->glyphs[index].glyph = PANGO_GLYPH_EMPTY;
    }
    return glyphs;
  }

  // Only adds shapes to the path. The caller strokes or fills them.
  void Trace(const Pen& pen, int endByte, float drop) const {
    const Lettering& look = Span->Look;
    {
      const FontUse use(pen);
      cairo_move_to(pen, Origin.X, Origin.Y + drop);
      pango_cairo_glyph_string_path(pen, Glyphs->item->analysis.font, Before(endByte).get());
    }
    const auto rule = [&](float height) {
      // The height is that of the rule's upper edge above the baseline. At size 50, an underline
      // begins 4 below the baseline and is 4 thick.
      cairo_rectangle(pen, Origin.X, Origin.Y + drop - height * look.Size, Width, RuleWidth * look.Size);
    };
    if (look.IsUnderlined) rule(-RuleWidth);
    if (look.IsStruck) rule(CapitalsMiddle);
  }

  void DrawOutline(const Pen& pen, int endByte) const {
    const Lettering& look = Span->Look;
    if (look.Outline.A <= 0) return;
    Trace(pen, endByte, 0);
    // The shadow is a second, lower copy in the same path. One stroke draws both, so a translucent
    // colour isn't laid on twice where they overlap.
    Trace(pen, endByte, ShadowDrop * look.Size);
    pen.Use(look.Outline);
    // The stroke is centred on the edge of the letter, and the face later covers its inner half.
    // At size 36 it is 5.4 wide, of which 2.7 remain visible.
    cairo_set_line_width(pen, 2 * OutlineWidth * look.Size);
    cairo_stroke(pen);
  }

  // Draws letters as shapes. Cairo would move glyphs to whole pixels, and small text would be spaced unevenly.
  void DrawFace(const Pen& pen, int endByte) const {
    pen.Use(Span->Look.Color);
    // Emoji glyphs can be coloured images without a path, so they are shown instead of filled.
    if (IsEmojiFont(Glyphs->item->analysis.font)) {
      const FontUse use(pen);
      cairo_move_to(pen, Origin.X, Origin.Y);
      pango_cairo_show_glyph_string(pen, Glyphs->item->analysis.font, Before(endByte).get());
    } else {
      Trace(pen, endByte, 0);
      cairo_fill(pen);
    }
  }
};

struct TextLayout::Shaped {
  Owned<PangoLayout> Layout;
  std::vector<Run> Runs;
};

TextLayout::TextLayout(RichText text, const TextBox& box)
    : _text(std::move(text)), _shaped(new Shaped{NewUnhintedLayout(box.Language), {}}) {
  pango_layout_set_text(_shaped->Layout.get(), _text.Text.c_str(), -1);
  pango_layout_set_attributes(_shaped->Layout.get(), AttributesOf(_text).get());
  // Smaller text is laid out at full size in a wider box and scaled down when it is drawn, so that no other font size
  // has to be loaded.
  for (Shape(box); !_fits && _scale > box.SmallestScale; Shape(box)) {
    // Without wrapping, the size follows the scale, so one jump is usually enough: 150 in a box of
    // 100 gives two thirds. The limit of 0.99 makes sure that each try is smaller. With wrapping,
    // the lines break differently at each scale, so small steps are tried: 1, 0.94, 0.8836.
    const float exactly = std::min(box.Size.X / _size.X, box.Size.Y / _size.Y);
    _scale = std::max({_scale * (box.Wraps ? ShrinkStep : std::min(exactly, 0.99f)), box.SmallestScale});
  }
  if (_fits && _lineCount > 1) BreakLinesWell(box);
}

// The runs stay valid after a move, because a moved vector keeps its spans at the same address.
// These members are defined here because Shaped must be complete.
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;
TextLayout::~TextLayout() = default;

void TextLayout::Shape(const TextBox& box) {
  // A tolerance for rounding errors, because otherwise a box with exactly the text's own size could cause a line break.
  constexpr float Slack = 0.5f;
  PangoLayout* const layout = _shaped->Layout.get();
  const bool wraps = box.Wraps && box.Size.X != TextBox::Unbounded;
  // The layout has the full font size, so the box is widened instead: 300 at a scale of 0.94
  // becomes about 319. Only half of the tolerance is added, so that a full line still passes the
  // check below.
  pango_layout_set_width(layout, wraps ? ToPango((box.Size.X + Slack / 2) / _scale) : -1);
  // Breaks words only if the text cannot be made any smaller.
  pango_layout_set_wrap(layout, _scale > box.SmallestScale ? PANGO_WRAP_WORD : PANGO_WRAP_WORD_CHAR);
  PlaceLines(box);
  _fits = _size.X <= box.Size.X + Slack && _size.Y <= box.Size.Y + Slack;
}

// Keeps the scale and changes only the breaks. The box is a copy, so its changes stay in here.
void TextLayout::BreakLinesWell(TextBox box) {
  const float smallestScale = std::exchange(box.SmallestScale, 0);  // with 0, words are not broken
  Shape(box);
  if (!_fits) {  // a word is wider than the box
    box.SmallestScale = smallestScale;
    return Shape(box);
  }
  // Centred lines look best when they are about equally long, so the box is made as narrow as the
  // number of lines allows.
  if (box.Alignment == 0.5f) {
    box.Size.X = NarrowestWidth(box);
    Shape(box);
  }
  GiveLoneWordsCompany(box);
}

// Halves the range between half the width and the full width until it is at most 1/32 of the
// width, which takes about four tries. "enough" is a width that keeps the number of lines. The
// last try may have been too narrow, so the caller has to shape the text again.
float TextLayout::NarrowestWidth(TextBox box) {
  const int lines = _lineCount;
  const float step = _size.X / 32;
  float tooNarrow = _size.X / 2, enough = _size.X;
  while (enough - tooNarrow > step) {
    box.Size.X = (tooNarrow + enough) / 2;
    Shape(box);
    (_fits && _lineCount == lines ? enough : tooNarrow) = box.Size.X;
  }
  return enough;
}

void TextLayout::GiveLoneWordsCompany(const TextBox& box) {
  const int lines = _lineCount;
  // The layout isn't shaped again within the loop, so its line starts match this copy. The copy
  // also serves to undo the change.
  const std::string text = _text.Text;
  const auto startOf = [this](int line) -> std::size_t {
    return pango_layout_get_line_readonly(_shaped->Layout.get(), line)->start_index;
  };
  for (int line = 1; line < lines; ++line) {
    const std::size_t start = startOf(line);
    const std::size_t end = std::min(text.find_first_of(" \n", start), text.size());
    // Goes on only if the line began at a wrapped space and its first word ends the paragraph.
    if (text[start - 1] != ' ' || text[end] == ' ') continue;
    // Moves the previous word to this line too, unless it is then the only other word on its line.
    const std::size_t before = text.rfind(' ', start - 2);
    // "one two three / four" becomes "one two / three four", but "one two / three" stays. A
    // newline replaces a space, one byte for another, so the spans still match.
    if (before != text.npos && text.find(' ', startOf(line - 1)) < before) _text.Text[before] = '\n';
  }
  if (_text.Text == text) return;
  ShapeAnew(box);
  // The change is kept only if it costs neither a line nor the fit.
  if (_fits && _lineCount == lines) return;
  _text.Text = text;
  ShapeAnew(box);
}

void TextLayout::ShapeAnew(const TextBox& box) {
  pango_layout_set_text(_shaped->Layout.get(), _text.Text.c_str(), -1);
  Shape(box);
}

void TextLayout::PlaceLines(const TextBox& box) {
  std::vector<Run>& runs = _shaped->Runs;
  // The old runs point to glyphs that Pango may have released when the layout changed.
  runs.clear();
  _lineCount = 0;
  _size = {};
  if (_text.Spans.empty()) return;
  const auto spanAt = [this](int byte) -> const RichText::Span& {
    // Finds the first span that ends after the byte. A byte at the very end belongs to the last
    // span.
    const auto span = std::ranges::upper_bound(_text.Spans, static_cast<std::size_t>(byte), {}, &RichText::Span::End);
    return span == _text.Spans.end() ? _text.Spans.back() : *span;
  };
  float largestPicture = 0;
  for (const RichText::Span& span : _text.Spans) {
    if (span.Picture) largestPicture = std::max(largestPicture, span.Look.Size);
  }

  for (const GSList* next = pango_layout_get_lines_readonly(_shaped->Layout.get()); next; next = next->next) {
    const auto& line = *static_cast<const PangoLayoutLine*>(next->data);
    const std::size_t first = runs.size();
    float width = 0, widthOfPictures = 0, type = 0, picture = 0;
    for (const GSList* item = line.runs; item; item = item->next) {
      const auto* glyphs = static_cast<const PangoGlyphItem*>(item->data);
      const RichText::Span& span = spanAt(glyphs->item->offset);
      // Rise is subtracted because y points down here.
      runs.push_back(
          {glyphs, &span, {width, -span.Look.Rise}, FromPango(pango_glyph_string_get_width(glyphs->glyphs)), 0});
      width += runs.back().Width;
      if (span.Picture) widthOfPictures += runs.back().Width;
      float& largest = span.Picture ? picture : type;
      largest = std::max(largest, span.Look.Size);
      // Room around the text for what extends beyond it. Outline and shadow need 0.135 of the size
      // together.
      _overhang = std::max(_overhang, 0.3f * span.Look.Size + std::abs(span.Look.Rise));
    }
    // A line without letters, such as an empty one, takes the size at its start, so it still has a
    // height.
    if (type == 0) type = spanAt(line.start_index).Look.Size;
    const bool isOfPictures = widthOfPictures > width / 2;
    // With letters and pictures of size 36 and a LineHeight of 1, a line of words is 37.08 high
    // and a line of pictures 43.2.
    const float height =
        std::max(type * box.LineHeight, isOfPictures ? picture * PictureSide : largestPicture * PictureSideAmongWords);
    for (Run& run : std::span(runs).subspan(first)) {
      run.Middle = type * CapitalsMiddle;
      // Puts the middle of the capitals at the middle of the line. _size.Y is still the top of
      // this line, so it must grow only afterwards.
      run.Origin += {-width * box.Alignment, _size.Y + height / 2 + run.Middle};
    }
    _size = {std::max(_size.X, width), _size.Y + height};
    ++_lineCount;
  }
  // The widest line is known only now. With an alignment of 0.5, a line of 60 in a text of 100
  // starts at -30 + 50 = 20.
  for (Run& run : runs) run.Origin.X += _size.X * box.Alignment;
  _size = _size * _scale;
}

// Returns 0 if there are no letters. Runs of spaces don't count.
float TextLayout::SizeOfSmallestLetters() const {
  float smallest = 0;
  for (const Run& run : _shaped->Runs) {
    const std::string_view letters(_text.Text.data() + run.Glyphs->item->offset, run.Glyphs->item->length);
    if (run.Span->Picture || letters.find_first_not_of(" \n") == letters.npos) continue;
    smallest = smallest > 0 ? std::min(smallest, run.Span->Look.Size) : run.Span->Look.Size;
  }
  return smallest * _scale;
}

Rect TextLayout::PlaceOfPicture(const Run& run) const {
  const Vector2 center = (run.Origin + Vector2{run.Width / 2, -run.Middle}) * _scale;
  const float side = run.Span->Look.Size * PictureSide * _scale;
  // Turns y around: callers get places with y pointing up from the bottom of the text.
  return Rect::Around({center.X, _size.Y - center.Y}, {side, side});
}

int TextLayout::BytesOf(int characters) const {
  const char* const text = _text.Text.c_str();
  // Characters can have several bytes: the first two of "né!" take three. Counts outside the text
  // are limited to its ends.
  return static_cast<int>(g_utf8_offset_to_pointer(text, std::clamp(characters, 0, _text.CharacterCount())) - text);
}

std::optional<InlinePicture> TextLayout::PictureAt(Vector2 point, int visible) const {
  const int endByte = BytesOf(visible);
  std::optional<InlinePicture> nearest;
  for (const Run& run : _shaped->Runs) {
    if (!run.Span->Picture || run.Glyphs->item->offset >= endByte) continue;
    const Rect place = PlaceOfPicture(run);
    const auto distance = [point](const Rect& picture) { return (point - picture.Center()).Length(); };
    if (distance(place) > place.Width * ReachOfPicture) continue;
    // Where the reaches of two pictures overlap, the nearer one wins.
    if (!nearest || distance(place) < distance(nearest->Place)) nearest = InlinePicture{*run.Span->Picture, place};
  }
  return nearest;
}

Rect TextLayout::Extent(float density) const {
  // Rounds up to whole pixels: at a density of 2, 10.3 becomes 10.5, which is 21 pixels.
  const auto wholePixels = [density](float length) { return std::ceil(length * density) / density; };
  const Vector2 size{wholePixels(_size.X + 2 * _overhang * _scale), wholePixels(_size.Y + 2 * _overhang * _scale)};
  return Rect::Around(_size / 2, size);
}

std::optional<std::vector<TextLayout::Inlay>> TextLayout::Inlays(Pictures& pictures, float density, int visible) const {
  const Vector2 corner = Extent(density).At({0, 1});
  const int endByte = BytesOf(visible);
  std::vector<Inlay> inlays;
  // The loop goes on after a picture that isn't ready, so that all the others are ordered in the
  // same call.
  bool areDrawn = true;
  for (const Run& run : _shaped->Runs) {
    if (!run.Span->Picture || run.Glyphs->item->offset >= endByte) continue;
    const Ref<const Picture> picture = pictures.Find(*run.Span->Picture);
    // An unknown picture leaves a gap but doesn't hold back the text.
    if (!picture) continue;
    const Rect place = PlaceOfPicture(run);
    // The longer side fills the place and the proportions stay: 80 by 40 in a place of 43.2
    // becomes 43.2 by 21.6.
    const Vector2 size = picture->Size() * (place.Width / std::max(picture->Size().X, picture->Size().Y));
    Ref<const Surface> pixels = pictures.Ordered(*picture, size, density);
    // Colours it like an outline, because some pictures are grey.
    if (pixels && run.Span->TintsPicture)
      pixels = pictures.Tinted(pixels, {.Wash = run.Span->Look.Color.WithAlpha(0.85f)});
    areDrawn &= static_cast<bool>(pixels);
    const Vector2 offset = picture->Extent(Rect::Around(place.Center(), size)).At({0, 1}) - corner;
    // Whole pixels keep the pictures sharp. The sign changes because rows of pixels count
    // downwards.
    inlays.push_back({std::move(pixels), {std::round(offset.X * density), std::round(-offset.Y * density)}});
  }
  return areDrawn ? std::optional(std::move(inlays)) : std::nullopt;
}

Ref<Surface> TextLayout::Rasterize(std::span<const Inlay> inlays, float density, int visible) const {
  const Rect extent = Extent(density);
  auto surface = Make<Surface>(std::lround(extent.Width * density), std::lround(extent.Height * density));
  const int endByte = BytesOf(visible);
  const auto isWords = [endByte](const Run& run) {
    return run.Glyphs->item->offset < endByte && !run.Span->Picture && run.Glyphs->item->analysis.font;
  };

  const Pen pen(*surface);
  // Cairo applies these to a point in reverse order: first the text's scale, then the shift by the
  // overhang, then the density.
  cairo_scale(pen, density, density);
  cairo_translate(pen, -extent.X, -extent.Y);
  cairo_scale(pen, _scale, _scale);
  cairo_set_line_join(pen, CAIRO_LINE_JOIN_ROUND);
  // Draws all outlines first, because they would cover letters of the neighbouring runs.
  for (const Run& run : _shaped->Runs) {
    if (isWords(run)) run.DrawOutline(pen, endByte);
  }
  for (const Run& run : _shaped->Runs) {
    if (isWords(run)) run.DrawFace(pen, endByte);
  }

  // The corners of the inlays are in pixels already, so the scales must not apply to them.
  cairo_identity_matrix(pen);
  for (const Inlay& inlay : inlays) {
    cairo_set_source_surface(pen, inlay.Pixels->Native(), inlay.Corner.X, inlay.Corner.Y);
    cairo_paint(pen);
  }
  return surface;
}

}  // namespace platform
