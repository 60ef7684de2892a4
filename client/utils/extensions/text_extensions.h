// Operations on UTF-8 texts. They go by code points, and read a broken sequence as the replacement character.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "platform/core/described.h"
#include "platform/drawing/color.h"

namespace client {

// Throws Exception for what is no base64. The other way is platform::ToBase64.
std::string DecodeFrom64(std::string_view text);

// "#FF8000": the first character may be anything, and what follows the six digits is ignored.
std::optional<platform::Color> ToRgbColor(std::string_view text);

std::string TrimCloneSuffix(std::string toClear);
std::string InCapitals(std::string_view text);
bool ContainsIgnoringCase(std::string_view container, std::string_view toCheck);

// For authored notifications: a written `\n` becomes a line break, and `\u1F600`, up to a space or a backslash, its
// character. A bad escape is logged, and then none is converted.
std::string ConvertStringsWithCharASCIIToEmojis(std::string text);

class StringUtil {
 public:
  // But for one in the first place.
  static std::string InsertCharacterBeforeCaps(std::string_view itemName, std::string_view seperator);
  // "21st"; 0 and less stay plain.
  static std::string AddOrdinalToNumber(std::int32_t num);
};

class RtlHelper {
 public:
  static constexpr char32_t FirstRtlCharacterNumber = 1488;
  static constexpr char32_t LastRtlCharacterNumber = 1791;

  static bool IsRtlChar(char32_t c) { return c >= FirstRtlCharacterNumber && c <= LastRtlCharacterNumber; }
  // If it begins with such a letter. Labels don't need this: they order text by themselves.
  static std::string ReverseIfRtl(std::string_view input);
};

// An authored regular expression and what its matches become, with $1 or ${name} for a group and $$ for a dollar.
class RegexReplacer {
 public:
  RegexReplacer() = default;
  RegexReplacer(std::string pattern, std::string replacement)
      : _regexPattern(std::move(pattern)), _regexReplacePattern(std::move(replacement)) {}

  // A bad pattern throws Exception.
  std::string Replace(std::string_view s) const;
  // Each works on the result of the one before.
  static std::string Replace(std::string s, std::span<const RegexReplacer> regexReplacers);

  static void Describe(platform::Description<RegexReplacer>& type);

 private:
  std::string _regexPattern;
  std::string _regexReplacePattern;
};

}  // namespace client
