/*
 * Turns a text with tags into plain UTF-8 and a list of spans, each with its look or picture.
 * MarkupReader goes through the markup once, and each piece is either taken as a tag or added as
 * words. Opened tags are kept in a list, from which the look is built again when one of them is
 * closed. TextStyles resolves named styles, which can build on each other. The ends of the spans
 * are byte positions in ascending order, and text layout relies on that.
 */
#include "platform/text/markup.h"

#include <glib.h>

#include <algorithm>
#include <charconv>

#include "platform/core/description.h"
#include "platform/drawing/native.h"

namespace platform {
namespace {

constexpr std::string_view PictureCharacter = "\uFFFC";

// Removes several pairs of quotes too. A single quote character is left as it is.
std::string_view Unquoted(std::string_view value) {
  while (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
  return value;
}

// Accepts for example "80%", "0.25em" or "44", which is in units of the plane.
std::optional<float> ParseLength(std::string_view value, float em) {
  constexpr float Longest = 1000;
  float number = 0;
  // The whole value must be a number and a known unit. With an em of 36, "80%" gives 28.8 and
  // "0.25em" gives 9.
  const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), number);
  const std::string_view unit(end, value.data() + value.size());
  if (error != std::errc() || !(unit.empty() || unit == "%" || unit == "em")) return std::nullopt;
  const float length = unit.empty() ? number : unit == "em" ? number * em : number * em / 100;
  // Negative lengths are allowed, for example to lower a text. Infinity and NaN fail this
  // comparison too.
  return std::abs(length) <= Longest ? std::optional(length) : std::nullopt;
}

// Between tags, _look equals the base look with the tags in _open applied in their order. Tags are
// views into the markup, which must outlive the reader.
class MarkupReader {
 public:
  MarkupReader(const Lettering& base, const TextStyles& styles) : _base(base), _styles(styles), _look(base) {}

  RichText Read(std::string_view markup) && {
    while (!markup.empty()) {
      // A "<" that is followed by another "<" before any ">" doesn't begin a tag.
      const std::size_t end = markup.starts_with('<') ? markup.find_first_of("<>", 1) : std::string_view::npos;
      if (end != std::string_view::npos && markup[end] == '>' && TakeTag(markup.substr(1, end - 1))) {
        markup.remove_prefix(end + 1);
      } else {
        // Searching from 1 takes at least one character, so a "<" that isn't a tag becomes text
        // and the loop moves on.
        const std::string_view words = markup.substr(0, markup.find('<', 1));
        AddWords(words);
        markup.remove_prefix(words.size());
      }
    }
    return std::move(_result);
  }

 private:
  struct Tag {
    std::string_view Name;
    std::string_view Value;
  };

  bool TakeTag(std::string_view tag) {
    if (tag == (_isVerbatim ? "/noparse" : "noparse")) {
      _isVerbatim = !_isVerbatim;
      return true;
    }
    if (_isVerbatim) return false;
    if (tag.starts_with('/')) return Close(tag.substr(1));
    if (tag.starts_with("sprite ")) return AddSprite(tag);
    if (tag == "br") {
      AddWords("\n");
      return true;
    }
    const std::size_t equals = tag.find('=');
    return Open({tag.substr(0, equals), equals == std::string_view::npos ? "" : Unquoted(tag.substr(equals + 1))});
  }

  bool Open(Tag tag) {
    if (const TextStyle* style = tag.Name == "style" ? _styles.Find(tag.Value) : nullptr;
        style && !style->Picture.empty()) {
      // The style changes only a copy, so it affects the picture but not the words after it. The
      // tag isn't added to _open.
      Lettering look = _look;
      _styles.Apply(tag.Value, look);
      AddPicture(style->Picture, look, false);
      return true;
    }
    // Apply can change the look and still return false, for example for a size below 1, so it
    // works on a copy.
    Lettering look = _look;
    if (!Apply(tag, look)) return false;
    _look = std::move(look);
    _open.push_back(tag);
    return true;
  }

  // Tags don't have to be nested: closing one doesn't close the others.
  bool Close(std::string_view name) {
    // A closing tag with one of these names is dropped without a trace if nothing is open. Other
    // names are shown as text.
    constexpr std::string_view Paired[] = {"b", "i", "u", "s", "color", "size", "voffset", "style", "font"};
    const auto last = std::ranges::find(_open.rbegin(), _open.rend(), name, &Tag::Name);
    if (last == _open.rend()) return std::ranges::find(Paired, name) != std::end(Paired);
    _open.erase(std::prev(last.base()));
    // Starts again from the base because a tag can't be undone alone. Values in em may change:
    // after "<size=200%><voffset=1em></size>" the offset is one em of the base size.
    _look = _base;
    for (const Tag& tag : _open) Apply(tag, _look);
    return true;
  }

  bool Apply(Tag tag, Lettering& look) const {
    const auto set = [](auto& field, const auto& value) {
      if (value) field = *value;
      return value.has_value();
    };
    if (tag.Name == "b") return look.IsBold = true;
    if (tag.Name == "i") return look.IsItalic = true;
    if (tag.Name == "u") return look.IsUnderlined = true;
    if (tag.Name == "s") return look.IsStruck = true;
    if (tag.Name == "color") return set(look.Color, Color::Parse(tag.Value));
    if (tag.Name == "voffset") return set(look.Rise, ParseLength(tag.Value, look.Size));
    // Percentages refer to the base size, so nested ones don't multiply: with a base of 36, 50%
    // within 50% is 18, not 9.
    if (tag.Name == "size") return set(look.Size, ParseLength(tag.Value, _base.Size)) && look.Size >= 1;
    // An empty value is refused here, because TextStyles::Apply accepts an empty list of names.
    return (tag.Name == "style" || tag.Name == "font") && !tag.Value.empty() && _styles.Apply(tag.Value, look);
  }

  bool AddSprite(std::string_view tag) {
    constexpr std::string_view Tinting = " tint=1", Naming = " name=";
    const bool tints = tag.find(Tinting) != std::string_view::npos;
    // A tint at the end must be removed, because the name extends to the end of the tag.
    if (tag.ends_with(Tinting)) tag.remove_suffix(Tinting.size());
    const std::size_t name = tag.find(Naming);
    if (name == std::string_view::npos) return false;
    AddPicture(Unquoted(tag.substr(name + Naming.size())), _look, tints);
    return true;
  }

  void AddPicture(std::string_view name, const Lettering& look, bool tints) {
    _result.Text += PictureCharacter;
    _result.Spans.push_back({_result.Text.size(), look, std::string(name), tints});
  }

  void AddWords(std::string_view words) {
    const Owned<char, g_free> valid(g_utf8_make_valid(words.data(), static_cast<gssize>(words.size())));
    _result.Text += valid.get();
    std::vector<RichText::Span>& spans = _result.Spans;
    // Words with an unchanged look extend the last span. A picture always keeps a span of its own.
    if (spans.empty() || spans.back().Picture || spans.back().Look != _look) spans.push_back({0, _look});
    spans.back().End = _result.Text.size();
  }

  const Lettering& _base;
  const TextStyles& _styles;
  Lettering _look;
  std::vector<Tag> _open;
  bool _isVerbatim = false;
  RichText _result;
};

}  // namespace

void TextStyle::Describe(Description<TextStyle>& type) {
  type.Members<&TextStyle::Like, &TextStyle::Font, &TextStyle::Size, &TextStyle::Scale, &TextStyle::Color,
               &TextStyle::Outline, &TextStyle::Picture>();
}

const TextStyle* TextStyles::Find(std::string_view name) const { return _styles.Find(std::string(name)); }

bool TextStyles::Apply(std::string_view names, Lettering& lettering) const { return Apply(names, lettering, 0); }

// The whole text is tried as one name before it is split at the first space. Depth counts the
// steps through Like, not the names in a list. If this returns false, the lettering may be partly
// changed.
bool TextStyles::Apply(std::string_view names, Lettering& lettering, int depth) const {
  constexpr int DeepestLikeness = 8;  // limits styles that refer to each other
  if (names.empty()) return true;
  const TextStyle* const style = Find(names);
  if (!style) {
    const std::size_t space = names.find(' ');
    return space != std::string_view::npos && Apply(names.substr(0, space), lettering, depth) &&
           Apply(names.substr(space + 1), lettering, depth);
  }
  if (depth == DeepestLikeness || !Apply(style->Like, lettering, depth + 1)) return false;
  if (!style->Font.empty()) lettering.Font = style->Font;
  // Scale multiplies the style's own size, or else the size so far: a Like with size 40 and a
  // Scale of 0.5 give 20.
  lettering.Size = style->Size.value_or(lettering.Size) * style->Scale.value_or(1);
  lettering.Color = style->Color.value_or(lettering.Color);
  lettering.Outline = style->Outline.value_or(lettering.Outline);
  return true;
}

int RichText::CharacterCount() const { return static_cast<int>(g_utf8_strlen(Text.c_str(), -1)); }

std::string RichText::Words() const {
  std::string words;
  std::size_t begin = 0;
  for (const Span& span : Spans) {
    if (!span.Picture) words.append(Text, begin, span.End - begin);
    begin = span.End;
  }
  return words;
}

RichText ParseMarkup(std::string_view markup, const Lettering& base, const TextStyles& styles) {
  return MarkupReader(base, styles).Read(markup);
}

std::string EscapeMarkup(std::string_view text) {
  std::string escaped;
  // Each "<" gets its own pair of tags, so even a "</noparse>" in the text is shown and can't end
  // the protection of what follows.
  for (const char letter : text) escaped += letter == '<' ? "<noparse><</noparse>" : std::string(1, letter);
  return escaped;
}

}  // namespace platform
