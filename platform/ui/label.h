// A text with tags (see markup.h) in a node's rectangle. It wraps at the node's width and shrinks rather than spill.
// Its colour, unless white, takes the place of its style's.
#pragma once

#include <optional>
#include <string>

#include "platform/text/text_layout.h"
#include "platform/ui/graphic.h"
#include "platform/ui/layout.h"

namespace platform {

class Label : public Graphic, public ILayoutContent {
 public:
  Label() { SetTakesTaps(false); }

  const std::string& Text() const { return _text; }
  void SetText(std::string text);
  // As a player reads it: without tags and pictures.
  std::string Words() { return Parsed().Words(); }

  // Names from assets/styles/text.yaml: "title on-amber".
  const std::string& Style() const { return _style; }
  void SetStyle(std::string style);
  Align Alignment() const { return _align; }
  // Left and right trade places, for a language that is read from the right.
  void SetMirrored(bool isMirrored) { _isMirrored = isMirrored; }

  // For a text that is typed out. A picture counts as one character; the hidden ones keep their room.
  int CharacterCount() { return Parsed().CharacterCount(); }
  int VisibleCharacters() const { return _visibleCharacters; }
  void SetVisibleCharacters(int count) { _visibleCharacters = count; }

  // False if it spills even at its smallest.
  bool Fits() { return Placed().Fits(); }
  // Its place is on the screen too.
  std::optional<InlinePicture> PictureAt(Vector2 worldPoint);
  // What its lines take up on the screen, which may be less than the node, or more.
  Rect WorldRectOfWords();
  // As they are on the screen.
  float WorldSizeOfSmallestLetters();

  void Draw(Sheet& sheet) override;
  Wish Measure(int axis) override;
  int LayoutPriority() const override { return 1; }
  void OnFieldsChanged() override { InvalidateLayout(); }
  void Check(Problems& problems) const override;
  static void Describe(Description<Label>& type);

 private:
  // All that the parsed text depends on. Clips write fields directly, so changes are found by comparing.
  struct Source {
    std::string Text;
    std::string Style;
    float Size;
    platform::Color Color;
  };
  struct Laid {
    TextBox Box;
    TextLayout Layout;
    std::uint64_t Key;  // stands for all that it depends on, in any label
  };

  const RichText& Parsed();
  const Laid& LaidOutIn(Vector2 room);
  std::uint64_t KeyOf(const TextBox& box) const;
  const TextLayout& Placed() { return LaidOutIn(GetNode().Size()).Layout; }
  Vector2 Fraction() const;
  Vector2 CornerOf(const TextLayout& layout) const;
  Ref<const Surface> Pixels(const TextLayout& layout, float density, const Tint& shade, std::uint64_t key) const;

  std::string _text;
  std::string _style;
  float _size = 0;  // 0: the style's
  Align _align = Align::Center;
  bool _wraps = true;
  float _smallestScale = 0.6f;
  float _lineHeight = 1.3f;
  int _visibleCharacters = TextLayout::AllCharacters;
  bool _isMirrored = false;

  std::optional<Source> _source;
  RichText _parsed;
  // Free, within a width, and within a height too. Each serves for the next where it fits.
  std::array<std::optional<Laid>, 3> _laid;
  Ref<const Surface> _pixels;
  std::uint64_t _pixelsKey = 0;
};

}  // namespace platform
