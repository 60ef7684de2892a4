// Fills translated templates, which fmt cannot read: "{0} of {1,4:N0}".
//
// A placeholder is {index,width:format}, of which only the index is needed; a negative width pads on the right, and
// doubled braces are braces. Numbers know these formats, and round halves away from zero:
//
//   N0, N2    thousands grouped, so many decimals      1,234.50
//   F0, F1    so many decimals                         1234.5
//   D2        so many digits at least                  07
//   0.##, 00  a pattern: 0 is a digit, # one that may be left out; a comma groups; % multiplies by 100
//   one|many  a word that goes with the number          {0} {0:spin|spins}
//   (none)    seven significant digits of a float, fifteen of a double, never an exponent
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

// A template or format that is malformed, or asks for an argument that isn't there.
class FormatException : public Exception {
 public:
  using Exception::Exception;
};

// Owns its value, so it can be kept for the next language.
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

  // A text ignores the format.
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

// FormatNumber(1234, "N0") is "1,234".
inline std::string FormatNumber(const FormatArgument& number, std::string_view format = {}) {
  return number.ToString(format);
}

}  // namespace platform
