/*
 * Fills placeholders such as {0,8:N2} in a text with values. FormatWith finds the braces,
 * FillPlaceholder splits index, width and format, and FormatArgument::ToString chooses by the type
 * of the value. A number becomes a DecimalDigits and its format a NumberShape, and WriteNumber
 * joins the two, so that letter formats and patterns share the same rounding and grouping. An
 * invalid placeholder comes back as an empty optional, which FormatWith turns into an exception.
 */
#include "platform/text/format.h"

#include "platform/core/per_application.h"
#include "platform/text/characters.h"
#include "platform/text/number_signs.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

namespace platform {
namespace {

// The decimal digits of a number. They are used for rounding, so that 2.675 is rounded like the written number and not
// like its binary value.
struct DecimalDigits {
  bool IsNegative;
  std::string Digits;
  int Point;  // the number of digits before the point; may be negative or larger than the number of digits

  // Positions outside the digits count as zeros, so neither leading nor trailing zeros have to be
  // stored.
  char At(int index) const { return index >= 0 && index < std::ssize(Digits) ? Digits[index] : '0'; }

  void Round(int decimals) {
    // Halves go away from zero, because the sign is kept apart. 9.97 with one decimal keeps "99",
    // drops both nines and becomes "1" with a Point of 2, which is 10.
    const int kept = Point + decimals;
    const bool roundsUp = At(kept) >= '5';
    Digits.resize(std::clamp<int>(kept, 0, Digits.size()));
    if (!roundsUp) return;
    while (!Digits.empty() && Digits.back() == '9') Digits.pop_back();
    if (Digits.empty()) {
      Digits = "1";
      ++Point;
    } else {
      ++Digits.back();
    }
  }
};

DecimalDigits DigitsOf(std::int64_t value) {
  // Cutting the sign from the text also works for the lowest value, which has no positive
  // counterpart.
  const std::string digits = std::to_string(value).substr(value < 0);
  return {value < 0, digits, static_cast<int>(digits.size())};
}

DecimalDigits DigitsOf(double value, int significant) {
  // 2.675 with 15 digits is written as 2.67500000000000e+00. Once the point is erased, the e
  // stands at `significant`, and the exponent plus 1 is Point. It takes at least 2 digits for
  // there to be a point.
  std::string text = fmt::format("{:.{}e}", std::abs(value), significant - 1);
  text.erase(1, 1);
  return {value < 0, text.substr(0, significant), std::stoi(text.substr(significant + 1)) + 1};
}

struct NumberShape {
  int LeastWholeDigits = 1;
  int LeastDecimals = 0;
  int MostDecimals = 0;
  bool IsGrouped = false;
  std::string_view Prefix = {};
  std::string_view Suffix = {};
};

// Removes a whole number from the start of the text and returns it.
std::optional<int> TakeInteger(std::string_view& text) {
  int value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc()) return std::nullopt;
  text.remove_prefix(end - text.data());
  return value;
}

NumberShape ShapeOfPattern(std::string_view pattern) {
  const std::size_t begin = pattern.find_first_of("0#.");
  if (begin == std::string_view::npos) throw FormatException(fmt::format("\"{}\" is no number format", pattern));
  const std::size_t end = std::min(pattern.find_first_not_of("0#.,", begin), pattern.size());
  const std::string_view digits = pattern.substr(begin, end - begin);
  const std::string_view whole = digits.substr(0, digits.find('.'));
  const std::string_view decimals = digits.substr(std::min(whole.size() + 1, digits.size()));
  // "$#,##0.0#" gives at least 1 whole digit, 1 to 2 decimals, grouping and the prefix "$". If the
  // decimals contain no 0, npos + 1 wraps to 0.
  return {static_cast<int>(std::ranges::count(whole, '0')),
          static_cast<int>(decimals.rfind('0') + 1),
          static_cast<int>(decimals.size()),
          whole.find(',') != std::string_view::npos,
          pattern.substr(0, begin),
          pattern.substr(end)};
}

NumberShape ShapeOf(std::string_view format, bool isWhole) {
  // The smallest double is about 4.9e-324, so its 15th digit is decimal 338 and still fits.
  // WriteNumber drops the zeros at the end.
  constexpr int AllDecimals = 340;
  if (format.empty()) return {1, 0, isWhole ? 0 : AllDecimals};
  std::string_view rest = format.substr(1);
  const std::optional<int> count = TakeInteger(rest);
  // A letter is a kind only if nothing but a number follows, as in "N2". Otherwise it belongs to a
  // pattern, so "x0.0" has the prefix "x".
  if (!std::isalpha(static_cast<unsigned char>(format[0])) || !rest.empty()) return ShapeOfPattern(format);
  const char kind = static_cast<char>(std::toupper(format[0]));
  if (count.value_or(0) >= 0 && count.value_or(0) < 100) {
    if (kind == 'N' || kind == 'F') return {1, count.value_or(2), count.value_or(2), kind == 'N'};
    if (kind == 'D' && isWhole) return {std::max(count.value_or(1), 1)};
  }
  throw FormatException(fmt::format("\"{}\" is no format for this number", format));
}

std::string WriteNumber(DecimalDigits number, const NumberShape& shape) {
  const NumberSigns signs = ApplicationState::Exists() ? PerApplication<NumberSigns>() : NumberSigns();
  // Must come before the rounding, so that the decimals are those of the percentage: 0.256 becomes
  // 25.6%.
  if (shape.Suffix.starts_with('%')) number.Point += 2;
  number.Round(shape.MostDecimals);
  // Looked up after the rounding, so that -0.001 with two decimals loses its minus sign.
  const std::size_t firstDigit = number.Digits.find_first_not_of('0');
  const bool isZero = firstDigit == std::string::npos;

  std::string text = number.IsNegative && !isZero ? "-" : "";
  text += shape.Prefix;
  const int wholeDigits = std::max(isZero ? 0 : number.Point - static_cast<int>(firstDigit), shape.LeastWholeDigits);
  for (int left = wholeDigits; left > 0; --left) {
    text += number.At(number.Point - left);
    // `left` includes the digit just written, so in 1234567 separators follow at 7 and 4, after
    // the 1 and the 4.
    if (shape.IsGrouped && left > 1 && left % 3 == 1) text += signs.Thousands;
  }
  int decimals = shape.MostDecimals;
  while (decimals > shape.LeastDecimals && number.At(number.Point + decimals - 1) == '0') --decimals;
  if (decimals > 0) text += signs.Decimals;
  for (int index = 0; index < decimals; ++index) text += number.At(number.Point + index);
  return text += shape.Suffix;
}

std::string WriteReal(double value, int significant, std::string_view format) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
  return WriteNumber(DigitsOf(value, significant), ShapeOf(format, false));
}

// `placeholder` is the text between the braces. Returns nothing if it is invalid.
std::optional<std::string> FillPlaceholder(std::string_view placeholder, std::span<const FormatArgument> arguments) {
  constexpr int WidestField = 1000;
  const std::optional<int> index = TakeInteger(placeholder);
  std::optional<int> width = 0;
  if (placeholder.starts_with(',')) {
    placeholder.remove_prefix(std::min(placeholder.find_first_not_of(' ', 1), placeholder.size()));
    width = TakeInteger(placeholder);
  }
  if (!index || *index < 0 || *index >= std::ssize(arguments)) return std::nullopt;
  if (!width || *width < -WidestField || *width > WidestField) return std::nullopt;
  if (!placeholder.empty() && !placeholder.starts_with(':')) return std::nullopt;

  std::string text = arguments[*index].ToString(placeholder.substr(placeholder.empty() ? 0 : 1));
  // Counted in code points, because bytes would give "é" too little padding. A positive width puts
  // the spaces in front, a negative one behind.
  const auto length = CodePointsIn(text);
  if (length < std::abs(*width)) text.insert(*width > 0 ? 0 : text.size(), std::abs(*width) - length, ' ');
  return text;
}

}  // namespace

std::string FormatArgument::ToString(std::string_view format) const {
  if (const auto* whole = std::get_if<std::int64_t>(&_value)) {
    // Chooses a word instead of writing the number: "item|items" gives "item" for 1 and "items"
    // for all others, 0 included.
    if (const std::size_t bar = format.find('|'); bar != std::string_view::npos)
      return std::string(*whole == 1 ? format.substr(0, bar) : format.substr(bar + 1));
    return WriteNumber(DigitsOf(*whole), ShapeOf(format, true));
  }
  // With 15 digits the float 0.1 would show as 0.100000001490116; with 7 it stays 0.1.
  if (const auto* single = std::get_if<float>(&_value)) return WriteReal(*single, 7, format);
  if (const auto* real = std::get_if<double>(&_value)) return WriteReal(*real, 15, format);
  return std::get<std::string>(_value);
}

std::string FormatWith(std::string_view pattern, std::span<const FormatArgument> arguments) {
  std::string text;
  for (std::size_t at = 0; at < pattern.size(); ++at) {
    const char letter = pattern[at];
    if (letter != '{' && letter != '}') {
      text += letter;
    } else if (at + 1 < pattern.size() && pattern[at + 1] == letter) {
      // A doubled brace stands for a single one. This step and that of the loop pass both.
      text += pattern[at++];
    } else {
      const std::size_t end = pattern.find('}', at);
      const bool isClosed = letter == '{' && end != std::string_view::npos;
      const auto filled = isClosed ? FillPlaceholder(pattern.substr(at + 1, end - at - 1), arguments) : std::nullopt;
      if (!filled)
        throw FormatException(fmt::format("\"{}\" cannot be filled with {} values", pattern, arguments.size()));
      // The value is not searched for braces, since the loop goes on behind the placeholder in the
      // pattern.
      text += *filled;
      at = end;
    }
  }
  return text;
}

}  // namespace platform
