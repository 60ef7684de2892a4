// Fills in translated templates, whose format fmt doesn't support: "{0} of {1,4:N0}".
//
// A placeholder is {index,width:format}. Width and format are optional. With a negative width, spaces are added on the
// right. Double braces stand for a brace. These are the formats for numbers. Halves are rounded away from zero.
//
//   N0, N2    groups of thousands, with this many decimals        1,234.50
//   F0, F1    this many decimals                                  1234.5
//   D2        at least this many digits                           07
//   0.##, 00  a pattern: 0 is a digit, # an optional digit, a comma adds groups, % multiplies by 100
//   one|many  the word that matches the number                    {0} {0:spin|spins}
//   (none)    seven significant digits for a float, fifteen for a double, never an exponent
#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "platform/core/enumeration.h"
#include "platform/core/exception.h"

namespace platform {

// A template or format is invalid, or refers to an argument that doesn't exist.
class FormatException : public Exception {
 public:
  using Exception::Exception;
};

// Contains a copy of its value, so it can be kept for a change of language.
class FormatArgument {
 public:
  FormatArgument(std::integral auto value) : _value(static_cast<std::int64_t>(value)) {}
  FormatArgument(bool value) : _value(value ? "True" : "False") {}
  FormatArgument(char value) : _value(std::string(1, value)) {}
  FormatArgument(float value) : _value(value) {}
  FormatArgument(double value) : _value(value) {}
  FormatArgument(std::string text) : _value(std::move(text)) {}
  FormatArgument(std::string_view text) : _value(std::string(text)) {}
  FormatArgument(const char* text) : _value(text) {}
  FormatArgument(NamedEnumeration auto value) : _value(platform::ToString(value)) {}

  // The format is ignored if the argument is a text.
  std::string ToString(std::string_view format = {}) const;
  bool operator==(const FormatArgument&) const = default;

 private:
  std::variant<std::int64_t, float, double, std::string> _value;
};

std::string FormatWith(std::string_view pattern, std::span<const FormatArgument> arguments);

template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
  return FormatWith(pattern, std::array<FormatArgument, sizeof...(Arguments)>{FormatArgument(arguments)...});
}

// For example, FormatNumber(1234, "N0") returns "1,234".
inline std::string FormatNumber(const FormatArgument& number, std::string_view format = {}) {
  return number.ToString(format);
}

}  // namespace platform
