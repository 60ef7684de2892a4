// Functions for UTF-8 texts. They work on code points. Invalid bytes are read as the replacement character.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "platform/core/described.h"
#include "platform/drawing/color.h"

namespace client {

// Throws Exception if the text isn't base64. platform::ToBase64 does the opposite.
std::string DecodeFrom64(std::string_view text);

// For example "#FF8000". The first character can be anything, and everything after the six digits is ignored.
std::optional<platform::Color> ToRgbColor(std::string_view text);

std::string TrimCloneSuffix(std::string toClear);
std::string InCapitals(std::string_view text);
bool ContainsIgnoringCase(std::string_view container, std::string_view toCheck);

// For the texts of notifications: `\n` becomes a line break, and `\u1F600`, up to a space or a backslash, becomes that
// character. If an escape is invalid, that is logged, and no escape is converted.
std::string ConvertStringsWithCharASCIIToEmojis(std::string text);

class StringUtil {
 public:
  // Leaves out a capital letter at the beginning.
  static std::string InsertCharacterBeforeCaps(std::string_view itemName, std::string_view seperator);
  // For example "21st". 0 and negative numbers get no ending.
  static std::string AddOrdinalToNumber(std::int32_t num);
};

class RtlHelper {
 public:
  static constexpr char32_t FirstRtlCharacterNumber = 1488;
  static constexpr char32_t LastRtlCharacterNumber = 1791;

  static bool IsRtlChar(char32_t c) { return c >= FirstRtlCharacterNumber && c <= LastRtlCharacterNumber; }
  // Only if the text begins with a letter of such a language. Labels don't need this, because they arrange the
  // characters themselves.
  static std::string ReverseIfRtl(std::string_view input);
};

// A regular expression from a file, and the replacement for its matches. $1 or ${name} inserts a group, and $$ a dollar
// sign.
class RegexReplacer {
 public:
  RegexReplacer() = default;
  RegexReplacer(std::string pattern, std::string replacement)
      : _regexPattern(std::move(pattern)), _regexReplacePattern(std::move(replacement)) {}

  // Throws Exception if the pattern is invalid.
  std::string Replace(std::string_view s) const;
  // Applies one after the other, each to the result of the last.
  static std::string Replace(std::string s, std::span<const RegexReplacer> regexReplacers);

  static void Describe(platform::Description<RegexReplacer>& type);

 private:
  std::string _regexPattern;
  std::string _regexReplacePattern;
};

}  // namespace client
