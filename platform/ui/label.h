// Shows a text with tags (see markup.h) in the rectangle of its node. The text wraps at the node's width, and gets
// smaller if it doesn't fit. If the colour is not white, it replaces the colour of the style.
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
  // Returns the visible text, without tags and pictures.
  std::string Words() { return Parsed().Words(); }

  // Names of styles in assets/styles/text.yaml, such as "title on-amber".
  const std::string& Style() const { return _style; }
  void SetStyle(std::string style);
  Align Alignment() const { return _align; }
  // Swaps left and right alignment, for languages that are read from right to left.
  void SetMirrored(bool isMirrored) { _isMirrored = isMirrored; }

  // For a text that appears letter by letter. A picture counts as one character. Hidden characters keep their space.
  int CharacterCount() { return Parsed().CharacterCount(); }
  int VisibleCharacters() const { return _visibleCharacters; }
  void SetVisibleCharacters(int count) { _visibleCharacters = count; }

  // Returns false if the text doesn't fit even at its smallest size.
  bool Fits() { return Placed().Fits(); }
  // The place of the returned picture is in world coordinates too.
  std::optional<InlinePicture> PictureAt(Vector2 worldPoint);
  // The area of the lines on the screen. It may be smaller or larger than the node.
  Rect WorldRectOfWords();
  // The font size on the screen.
  float WorldSizeOfSmallestLetters();

  void Draw(Sheet& sheet) override;
  Wish Measure(int axis) override;
  int LayoutPriority() const override { return 1; }
  void OnFieldsChanged() override { InvalidateLayout(); }
  void Check(Problems& problems) const override;
  static void Describe(Description<Label>& type);

 private:
  // Everything on which the parsed text depends. It is compared to find changes, because clips write to the fields
  // directly.
  struct Source {
    std::string Text;
    std::string Style;
    float Size;
    platform::Color Color;
  };
  struct Laid {
    TextBox Box;
    TextLayout Layout;
    std::uint64_t Key;  // a hash of everything on which it depends; equal for labels with the same look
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
  float _size = 0;  // 0 means the size of the style
  Align _align = Align::Center;
  bool _wraps = true;
  float _smallestScale = 0.6f;
  float _lineHeight = 1.3f;
  int _visibleCharacters = TextLayout::AllCharacters;
  bool _isMirrored = false;

  std::optional<Source> _source;
  RichText _parsed;
  // The layouts without limits, with a limited width, and with a limited width and height. If a layout also fits the
  // next limits, it is reused.
  std::array<std::optional<Laid>, 3> _laid;
  Ref<const Surface> _pixels;
  std::uint64_t _pixelsKey = 0;
};

}  // namespace platform
