// Texts with tags. The value of a tag ends at the ">" and needs no quotes. Unknown and invalid tags are shown as text.
//
//   <b> <i> <u> <s>   <color=#RRGGBBAA>   <size=80%> <size=44>   <voffset=0.25em>   <br>   <noparse>
//   <style=verb>, <font=…>   a named style; if it only stands for a picture, it needs no closing tag
//   <sprite name=coin>       a picture in the text; with tint=1 before the name it gets the colour of the text
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/ordered_map.h"
#include "platform/drawing/color.h"

namespace platform {

// The look of a part of a text.
struct Lettering {
  std::string Font = "Quicksand Bold";
  float Size = 36;
  platform::Color Color = {};
  platform::Color Outline = platform::Color::Clear();  // the shadow has this colour too
  float Rise = 0;
  bool IsBold = false;
  bool IsItalic = false;
  bool IsUnderlined = false;
  bool IsStruck = false;

  bool operator==(const Lettering&) const = default;
};

// A named change of the look. Values that it doesn't set are not changed.
struct TextStyle {
  std::string Like;  // another style that is applied first
  std::string Font;
  std::optional<float> Size;
  std::optional<float> Scale;
  std::optional<platform::Color> Color;
  std::optional<platform::Color> Outline;
  std::string Picture;

  static void Describe(Description<TextStyle>& type);
};

class TextStyles {
 public:
  TextStyles() = default;
  explicit TextStyles(OrderedMap<std::string, TextStyle> styles) : _styles(std::move(styles)) {}

  const TextStyle* Find(std::string_view name) const;
  // Several names are separated by spaces and applied in this order: "title on-amber". Returns false if one is unknown.
  bool Apply(std::string_view names, Lettering& lettering) const;

 private:
  bool Apply(std::string_view names, Lettering& lettering, int depth) const;

  OrderedMap<std::string, TextStyle> _styles;
};

struct RichText {
  struct Span {
    std::size_t End;  // in bytes; the span starts at the end of the previous one
    Lettering Look;
    std::optional<std::string> Picture = {};  // if set, the text of the span is one U+FFFC
    bool TintsPicture = false;
  };

  std::string Text;  // valid UTF-8
  std::vector<Span> Spans;

  // Each picture counts as one character.
  int CharacterCount() const;
  // The text without pictures, as it would be read aloud.
  std::string Words() const;
};

RichText ParseMarkup(std::string_view markup, const Lettering& base, const TextStyles& styles);

// For text that players write, such as names. It is shown unchanged, even if it contains tags.
std::string EscapeMarkup(std::string_view text);

}  // namespace platform
