// Functions that check an argument and return it. If it is invalid, they throw an ArgumentException with the
// parameter's name.
#pragma once

#include <cstdint>
#include <string_view>
#include <typeinfo>

#include "platform/core/ref.h"

namespace client {

// Checks pointers, defaults and types in templates, and leaves the throwing to private functions
// that don't depend on the template's types. The type check builds on the null check and returns a
// reference to the object, where the other checks return the value they were given.
class ArgumentValidator {
 public:
  template <class Pointer>
  static Pointer AssertNotNull(Pointer value, std::string_view parameterName) {
    if (!value) ThrowAbsent(parameterName);
    return value;
  }

  template <class T>
  static T AssertNotDefault(T value, std::string_view parameterName) {
    // For a number this refuses 0, for a string the empty one. T needs a default constructor and a
    // comparison.
    if (value == T()) ThrowAbsent(parameterName);
    return value;
  }

  template <class T, class Pointer>
  static T& AssertNotNullAndOfType(const Pointer& value, std::string_view parameterName) {
    // The returned copy of the pointer is gone after this line. The object lives on only through
    // the caller's pointer, so the result must not outlive that.
    auto& object = *AssertNotNull(value, parameterName);
    // Casting a pointer gives null for a wrong type, where casting a reference would throw
    // std::bad_cast.
    T* const typed = dynamic_cast<T*>(&object);
    if (!typed) ThrowWrongType(typeid(T), typeid(object), parameterName);
    return *typed;
  }

  static std::string_view AssertNotNullOrEmpty(std::string_view value, std::string_view parameterName);

  // NaN isn't refused.
  static std::int32_t AssertGreaterThan(std::int32_t value, std::int32_t bound, std::string_view parameterName);
  static std::int64_t AssertGreaterThan(std::int64_t value, std::int64_t bound, std::string_view parameterName);
  static double AssertGreaterThan(double value, double bound, std::string_view parameterName);
  static double AssertLessThan(double value, double bound, std::string_view parameterName);

 private:
  [[noreturn]] static void ThrowAbsent(std::string_view parameterName);
  [[noreturn]] static void ThrowWrongType(const std::type_info& expected, const std::type_info& actual,
                                          std::string_view parameterName);
};

}  // namespace client
