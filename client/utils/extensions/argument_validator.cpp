/*
 * Contains the checks that need no template in the header, and the throwing for those that do. A
 * valid value is returned unchanged, so a check can stand inside an expression. A refusal ends in
 * RefuseArgument, which throws the exception with the message and the parameter's name.
 */
#include "client/utils/extensions/argument_validator.h"

#include <fmt/core.h>

#include "platform/core/exception.h"
#include "platform/core/type_name.h"

namespace client {
namespace {

[[noreturn]] void RefuseArgument(std::string message, std::string_view parameterName) {
  throw platform::ArgumentException(std::move(message), std::string(parameterName));
}

template <class T>
T CheckedAbove(T value, T bound, std::string_view parameterName) {
  // The bound itself is refused: with a bound of 0, 0 throws and 1 passes. Comparisons with NaN
  // are false, so NaN passes.
  if (bound >= value) RefuseArgument(fmt::format("Parameter should be greater than {}", bound), parameterName);
  return value;
}

}  // namespace

std::string_view ArgumentValidator::AssertNotNullOrEmpty(std::string_view value, std::string_view parameterName) {
  // Looks only at the length, so a single space passes.
  if (value.empty()) RefuseArgument("Parameter should not be an empty string.", parameterName);
  return value;
}

std::int32_t ArgumentValidator::AssertGreaterThan(std::int32_t value, std::int32_t bound,
                                                  std::string_view parameterName) {
  return CheckedAbove(value, bound, parameterName);
}

std::int64_t ArgumentValidator::AssertGreaterThan(std::int64_t value, std::int64_t bound,
                                                  std::string_view parameterName) {
  // Has its own overload so that large numbers stay exact. As a double, 2^53 + 1 would be rounded
  // to 2^53 and be refused for a bound of 2^53.
  return CheckedAbove(value, bound, parameterName);
}

double ArgumentValidator::AssertGreaterThan(double value, double bound, std::string_view parameterName) {
  return CheckedAbove(value, bound, parameterName);
}

double ArgumentValidator::AssertLessThan(double value, double bound, std::string_view parameterName) {
  if (bound <= value) RefuseArgument(fmt::format("Parameter should be less than {}", bound), parameterName);
  return value;
}

void ArgumentValidator::ThrowAbsent(std::string_view parameterName) {
  // Also used by AssertNotDefault, so a number that is 0 is reported as absent.
  RefuseArgument("Parameter should not be absent.", parameterName);
}

void ArgumentValidator::ThrowWrongType(const std::type_info& expected, const std::type_info& actual,
                                       std::string_view parameterName) {
  RefuseArgument(fmt::format("Expected argument of type {0}, but was {1}", platform::FullTypeName(expected),
                             platform::FullTypeName(actual)),
                 parameterName);
}

}  // namespace client
