/*
 * Converts and edits texts, with GLib for Unicode and regular expressions. Texts from callers
 * mostly pass through ValidUtf8 before GLib reads them, and TakeText copies and frees what GLib
 * allocates. ParseHex serves both the colors and the character escapes.
 */
#include "client/utils/extensions/text_extensions.h"

#include <glib.h>

#include <charconv>
#include <memory>

#include "platform/core/base64.h"
#include "platform/core/description.h"
#include "platform/core/exception.h"
#include "platform/core/log.h"

namespace client {
namespace {

// Frees the memory even if the copy throws. The pointer must not be null.
std::string TakeText(char* allocated) { return std::unique_ptr<char, void (*)(void*)>(allocated, g_free).get(); }

std::string ValidUtf8(std::string_view text) {
  // An empty view may have a null pointer, which GLib doesn't accept.
  return text.empty() ? std::string() : TakeText(g_utf8_make_valid(text.data(), std::ssize(text)));
}

std::string ReplaceAll(std::string text, std::string_view from, std::string_view to) {
  // Continues behind the inserted text, so a replacement isn't replaced again. An empty search
  // text would never end the loop.
  for (std::size_t at = text.find(from); at != std::string::npos; at = text.find(from, at + to.size())) {
    text.replace(at, from.size(), to);
  }
  return text;
}

std::optional<std::uint32_t> ParseHex(std::string_view digits) {
  while (!digits.empty() && g_ascii_isspace(digits.front())) digits.remove_prefix(1);
  while (!digits.empty() && g_ascii_isspace(digits.back())) digits.remove_suffix(1);
  std::uint32_t number = 0;
  // Numbers above 32 bits, a "0x" prefix and empty input all give no result.
  const auto [end, error] = std::from_chars(digits.begin(), digits.end(), number, 16);
  return error == std::errc() && end == digits.end() ? std::optional(number) : std::nullopt;
}

std::string ReplaceMatches(const std::string& text, const std::string& pattern, const std::string& replacement) {
  GError* error = nullptr;
  GRegex* const regex = g_regex_new(pattern.c_str(), G_REGEX_DEFAULT, G_REGEX_MATCH_DEFAULT, &error);
  // If the pattern is invalid, the error is already set and the replacement is skipped.
  char* const result =
      regex ? g_regex_replace(regex, text.c_str(), -1, 0, replacement.c_str(), G_REGEX_MATCH_DEFAULT, &error) : nullptr;
  if (regex) g_regex_unref(regex);
  if (!error) return TakeText(result);
  // The message belongs to the error, so it is copied before the error is freed.
  const std::string message = error->message;
  g_error_free(error);
  g_free(result);
  throw platform::Exception(message);
}

// The library expects groups as \g<1>.
std::string InLibraryDialect(const std::string& replacement) {
  std::string converted;
  for (std::size_t i = 0; i < replacement.size(); ++i) {
    const std::string_view rest = std::string_view(replacement).substr(i);
    // Counts the digits after the first character: in "$12a" the first other character is at 3,
    // which gives 2.
    const std::size_t digits = std::min(rest.find_first_not_of("0123456789", 1), rest.size()) - 1;
    if (rest.starts_with("${") && rest.find('}') != std::string_view::npos) {
      // "${1}" becomes "\g<1>". The index moves to the closing brace, and the loop then steps over
      // it.
      converted.append("\\g<").append(rest.substr(2, rest.find('}') - 2)).push_back('>');
      i += rest.find('}');
    } else if (rest[0] == '$' && digits > 0) {
      converted.append("\\g<").append(rest.substr(1, digits)).push_back('>');
      i += digits;
    } else {
      // A backslash is doubled, because GLib would read it as an escape. "$$" gives one dollar and
      // skips the second, so "$$1" becomes the plain text "$1".
      converted.append(rest[0] == '\\' ? 2 : 1, rest[0]);
      i += rest.starts_with("$$");
    }
  }
  return converted;
}

}  // namespace

std::string DecodeFrom64(std::string_view text) { return ValidUtf8(platform::FromBase64(text)); }

std::optional<platform::Color> ToRgbColor(std::string_view text) {
  if (text.size() < 7) return std::nullopt;
  std::uint32_t rgb = 0;
  // Reads "#FF8000" as FF, 80 and 00. The first character isn't examined, and those after the
  // seventh are ignored.
  for (const std::size_t at : {1, 3, 5}) {
    const std::optional<std::uint32_t> channel = ParseHex(text.substr(at, 2));
    if (!channel) return std::nullopt;
    rgb = rgb << 8 | *channel;
  }
  return platform::Color::FromRgb(rgb);
}

std::string TrimCloneSuffix(std::string toClear) { return ReplaceAll(std::move(toClear), "(Clone)", ""); }

bool ContainsIgnoringCase(std::string_view container, std::string_view toCheck) {
  // Case folding goes beyond lower case: "ß" becomes "ss" and so matches "SS".
  const auto folded = [](std::string_view text) { return TakeText(g_utf8_casefold(ValidUtf8(text).c_str(), -1)); };
  return folded(container).find(folded(toCheck)) != std::string::npos;
}

std::string ConvertStringsWithCharASCIIToEmojis(std::string text) {
  // "\r\n" is removed as a pair before single "\r", which would otherwise leave its "\n" behind.
  // Plain "\n" stays.
  text = ReplaceAll(ReplaceAll(ReplaceAll(std::move(text), "\\n", "\n"), "\r\n", ""), "\r", "");
  std::string converted;
  std::size_t from = 0;
  for (std::size_t escape; (escape = text.find("\\u", from)) != std::string::npos;) {
    converted.append(text, from, escape - from);
    from = std::min(text.find_first_of("\\ ", escape + 2), text.size());
    const std::string digits = text.substr(escape + 2, from - escape - 2);
    const std::optional<std::uint32_t> codePoint = ParseHex(digits);
    if (!codePoint || !g_unichar_validate(*codePoint)) {
      platform::Log::Error("'" + digits + "' is no code point, in: " + text);
      // Drops the characters converted so far, but the line breaks remain changed.
      return text;
    }
    char bytes[6];
    // GLib writes no terminating zero, so the returned length is needed.
    converted.append(bytes, g_unichar_to_utf8(*codePoint, bytes));
  }
  return converted.append(text, from);
}

std::string InCapitals(std::string_view text) {
  // The result can be longer than the input, as "ß" becomes "SS".
  return text.empty() ? std::string() : TakeText(g_utf8_strup(ValidUtf8(text).c_str(), -1));
}

std::string StringUtil::InsertCharacterBeforeCaps(std::string_view itemName, std::string_view seperator) {
  const std::string name = ValidUtf8(itemName);
  std::string spaced;
  for (const char* letter = name.c_str(); *letter; letter = g_utf8_next_char(letter)) {
    // Each capital after the first character gets a separator, so "RedHD" with a space becomes
    // "Red H D".
    if (!spaced.empty() && g_unichar_isupper(g_utf8_get_char(letter))) spaced += seperator;
    spaced.append(letter, g_utf8_next_char(letter) - letter);
  }
  return spaced;
}

std::string StringUtil::AddOrdinalToNumber(std::int32_t num) {
  if (num < 1) return std::to_string(num);
  constexpr const char* Suffixes[] = {"th", "st", "nd", "rd"};
  // The first test covers 10 to 19 in each hundred: 112 gives 12, then 1, so "112th". 122 gives 2
  // and becomes "122nd".
  const bool isPlain = num % 100 / 10 == 1 || num % 10 > 3;
  return std::to_string(num) + Suffixes[isPlain ? 0 : num % 10];
}

std::string RtlHelper::ReverseIfRtl(std::string_view input) {
  const std::string text = ValidUtf8(input);
  // The first character alone decides for the whole text. Without a reversal the input is returned
  // as it was, even if it isn't valid UTF-8.
  return IsRtlChar(g_utf8_get_char(text.c_str())) ? TakeText(g_utf8_strreverse(text.c_str(), -1)) : std::string(input);
}

std::string RegexReplacer::Replace(std::string_view s) const {
  return ReplaceMatches(ValidUtf8(s), _regexPattern, InLibraryDialect(_regexReplacePattern));
}

std::string RegexReplacer::Replace(std::string s, std::span<const RegexReplacer> regexReplacers) {
  // Each replacer works on the result of the one before, so their order matters: "a" to "b" and
  // then "b" to "c" turns "a" into "c".
  for (const RegexReplacer& replacer : regexReplacers) s = replacer.Replace(s);
  return s;
}

void RegexReplacer::Describe(platform::Description<RegexReplacer>& type) {
  type.Member<&RegexReplacer::_regexPattern>("_regexPattern")
      .Member<&RegexReplacer::_regexReplacePattern>("_regexReplacePattern");
}

}  // namespace client
