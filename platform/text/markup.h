// Texts with tags. A value runs to the ">" and needs no quotes; a tag that is unknown or malformed stays as it is.
//
//   <b> <i> <u> <s>   <color=#RRGGBBAA>   <size=80%> <size=44>   <voffset=0.25em>   <br>   <noparse>
//   <style=verb>, <font=…>   a named style; one that only stands for a picture needs no closing tag
//   <sprite name=coin>       an inline picture; with tint=1 before the name it takes the colour of the text
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/ordered_map.h"
#include "platform/drawing/color.h"

namespace platform {

// How a stretch of text looks.
struct Lettering {
  std::string Font = "Quicksand Bold";
  float Size = 36;
  platform::Color Color = {};
  platform::Color Outline = platform::Color::Clear();  // also the colour of the shadow
  float Rise = 0;
  bool IsBold = false;
  bool IsItalic = false;
  bool IsUnderlined = false;
  bool IsStruck = false;

  bool operator==(const Lettering&) const = default;
};

// A named change of lettering: what it leaves out stays as it is.
struct TextStyle {
  std::string Like;  // a style that applies first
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
  // Several names, with spaces between them, apply in turn: "title on-amber". False when one is unknown.
  bool Apply(std::string_view names, Lettering& lettering) const;

 private:
  bool Apply(std::string_view names, Lettering& lettering, int depth) const;

  OrderedMap<std::string, TextStyle> _styles;
};

struct RichText {
  struct Span {
    std::size_t End;  // in bytes; it begins where the one before ends
    Lettering Look;
    std::optional<std::string> Picture = {};  // then the span is one U+FFFC
    bool TintsPicture = false;
  };

  std::string Text;  // valid UTF-8
  std::vector<Span> Spans;

  // A picture counts as one.
  int CharacterCount() const;
  // What a reader would say: pictures are left out.
  std::string Words() const;
};

RichText ParseMarkup(std::string_view markup, const Lettering& base, const TextStyles& styles);

// For text that players write, such as names: it is shown as it is, whatever it holds.
std::string EscapeMarkup(std::string_view text);

}  // namespace platform
