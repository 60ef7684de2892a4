// What goes wrong is thrown as an Exception: a message for people, and the place in the code that threw it.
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

  // "file:line function" of the throw.
  std::string Where() const;

  // The whole account for a log: what kind of exception, its message and where it was thrown.
  virtual std::string ToString() const;

 private:
  std::string _message;
  std::source_location _where;
};

// An argument that the caller should not have passed.
class ArgumentException : public Exception {
 public:
  ArgumentException(std::string message, std::string parameter,
                    std::source_location where = std::source_location::current());

  const std::string& Parameter() const { return _parameter; }

 private:
  std::string _parameter;
};

// The text of any exception, an Exception or not.
std::string DescribeException(const std::exception& exception);
// The same for use in a catch (...) block.
std::string DescribeCurrentException();

}  // namespace platform
