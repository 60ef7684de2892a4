/*
 * Spoils a text at random, with every choice drawn from the caller's generator, so that the same
 * seed and text give the same damage. It works on characters without parsing: two small scans find
 * where values start and end, so that one can be replaced as a whole.
 */
#include "tests/endurance/damage.h"

#include <array>
#include <regex>

namespace endurance {

namespace {

constexpr std::array WrongValues = {"null",
                                    "-1",
                                    "0",
                                    "7",
                                    "2147483647",
                                    "-2147483648",
                                    "99999999999999999999",
                                    "1e308",
                                    "0.5",
                                    "true",
                                    "\"\"",
                                    "\"heron\"",
                                    "[]",
                                    "[null]",
                                    "{}",
                                    "\"1f0e3dad-9990-4345-b743-9f8ffabdffc4\"",
                                    "\"9999-12-31T23:59:59Z\""};

// Returns where the value ends, including all that is nested in it.
std::size_t EndOfValue(std::string_view text, std::size_t at) {
  int depth = 0;
  for (bool isQuoted = false; at < text.size(); ++at) {
    const char letter = text[at];
    if (letter == '"') isQuoted = !isQuoted;
    if (isQuoted) continue;
    // At depth 0, a comma, a closing bracket or the line's end finishes the value. In "[1, 2], 3"
    // the first comma is at depth 1 and is passed, the second one ends it.
    if (depth == 0 && std::string_view(",]}\r\n").find(letter) != std::string_view::npos) break;
    depth += (letter == '{' || letter == '[') - (letter == '}' || letter == ']');
  }
  return at;
}

std::vector<std::size_t> StartsOfValues(std::string_view text) {
  std::vector<std::size_t> starts;
  for (std::size_t at = 1; at + 1 < text.size(); ++at) {
    // JSON has a quote before the colon, YAML a space after it. The colon in 12:30 is neither.
    if (text[at] == ':' && (text[at - 1] == '"' || text[at + 1] == ' ')) starts.push_back(at + 1);
  }
  return starts;
}

}  // namespace

std::string Damage(std::string text, std::mt19937& dice) {
  // The remainder below can't be taken by a size of 0.
  if (text.empty()) return "?";
  const std::size_t at = dice() % text.size();
  const std::size_t length = 1 + dice() % 40;
  const std::vector<std::size_t> values = StartsOfValues(text);
  // With values, 8 of 12 throws replace one. Without, only the first four cases remain.
  switch (dice() % (values.empty() ? 4 : 12)) {
    case 0:
      return text.erase(at);
    case 1:
      return text.erase(at, length);
    case 2:
      return text.insert(at, text.substr(at, length));
    case 3:
      // This flips one bit: 'a' (97) with bit 1 becomes 'c' (99).
      text[at] = static_cast<char>(text[at] ^ 1 << dice() % 8);
      return text;
    default:
      const std::size_t value = values[dice() % values.size()];
      // The space after the colon is replaced too, so a new one is put in, which YAML needs.
      return text.replace(value, EndOfValue(text, value) - value,
                          std::string(" ") + WrongValues[dice() % WrongValues.size()]);
  }
}

std::string WithAnUnknownId(const std::string& text, std::mt19937& dice) {
  const std::regex id("[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}");
  const std::vector<std::string> ids(std::sregex_token_iterator(text.begin(), text.end(), id), {});
  if (ids.empty()) return Damage(text, dice);
  // An id has only hexadecimal digits and dashes, so it can serve as a pattern unescaped.
  return std::regex_replace(text, std::regex(ids[dice() % ids.size()]), "1f0e3dad-9990-4345-b743-9f8ffabdffc4");
}

}  // namespace endurance
