#include "platform/core/exception.h"

#include <fmt/format.h>

#include "platform/core/type_name.h"

namespace platform {

Exception::Exception(std::string message, std::source_location where) : _message(std::move(message)), _where(where) {}

std::string Exception::Where() const {
  return fmt::format("{}:{} {}", _where.file_name(), _where.line(), _where.function_name());
}

std::string Exception::ToString() const {
  return fmt::format("{}: {}\n at {}", ShortTypeName(typeid(*this)), _message, Where());
}

ArgumentException::ArgumentException(std::string message, std::string parameter, std::source_location where)
    : Exception(std::move(message), where), _parameter(std::move(parameter)) {}

std::string DescribeException(const std::exception& exception) {
  if (const auto* const own = dynamic_cast<const Exception*>(&exception)) return own->ToString();
  return fmt::format("{}: {}", ShortTypeName(typeid(exception)), exception.what());
}

std::string DescribeCurrentException() {
  try {
    throw;
  } catch (const std::exception& exception) {
    return DescribeException(exception);
  } catch (...) {
    return "an exception of unknown kind";
  }
}

}  // namespace platform
