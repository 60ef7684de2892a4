// The base class of errors. It contains a message for people, and the place in the code that has thrown it.
#pragma once

#include <exception>
#include <source_location>
#include <string>

namespace platform {

class Exception : public std::exception {
 public:
  explicit Exception(std::string message, std::source_location where = std::source_location::current());

  const std::string& Message() const { return _message; }
  const char* what() const noexcept override { return _message.c_str(); }

  // The place of the throw, as "file:line function".
  std::string Where() const;

  // The complete description for a log: the class of the exception, the message, and the place.
  virtual std::string ToString() const;

 private:
  std::string _message;
  std::source_location _where;
};

// The caller has passed an invalid argument.
class ArgumentException : public Exception {
 public:
  ArgumentException(std::string message, std::string parameter,
                    std::source_location where = std::source_location::current());

  const std::string& Parameter() const { return _parameter; }

 private:
  std::string _parameter;
};

// The description of any exception, including those that don't derive from Exception.
std::string DescribeException(const std::exception& exception);
// The same for use in a catch (...) block.
std::string DescribeCurrentException();

}  // namespace platform
