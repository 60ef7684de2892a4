// Functions that search enumerations and described classes.
#pragma once

#include <algorithm>
#include <functional>
#include <initializer_list>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "platform/core/description.h"
#include "platform/core/enumeration.h"
#include "platform/core/exception.h"
#include "platform/core/random.h"

namespace client {

class EnumUtils {
 public:
  // In ascending order.
  template <platform::NamedEnumeration T>
  static std::vector<T> GetAllItems(std::initializer_list<T> except = {}) {
    std::vector<T> values;
    for (const auto& named : platform::NamedValues<T>()) {
      if (std::ranges::count(except, named.Value) == 0) values.push_back(named.Value);
    }
    return values;
  }

  template <platform::NamedEnumeration T, class Action>
  static void ForEachType(Action action, std::initializer_list<T> except = {}) {
    for (const T value : GetAllItems(except)) action(value);
  }

  template <platform::NamedEnumeration T>
  static T GetRandomEnumValue(std::initializer_list<T> except = {}) {
    const std::vector<T> values = GetAllItems(except);
    if (values.empty()) throw platform::ArgumentException("Every value is excluded", "except");
    return values[platform::Random::Range(0, static_cast<int>(values.size()))];
  }
};

class ReflectionUtils {
 public:
  // Whether `child` is that class, or has it among its direct or indirect bases and interfaces.
  static bool IsDeriving(const platform::RecordType& child, const std::type_info& parent);
  // Searches all registered classes in their order. The first function includes the base itself, the second doesn't.
  static std::vector<const platform::RecordType*> FindDerivedTypes(const std::type_info& baseType);
  static std::vector<const platform::RecordType*> GetDerivedTypes(const std::type_info& baseType);

  using Field = platform::RecordType::Member;
  struct FieldSearch {
    const platform::RecordType* TypeToStop = nullptr;  // the fields of this class and of its bases are left out
    bool SearchInheritance = true;
    bool OfListedRecords = false;  // includes the fields of records in lists
    std::function<bool(const Field&)> Condition = {};
  };
  // First the type's own fields, then those of its bases.
  static std::vector<Field> GetAllFields(const platform::RecordType& type, const FieldSearch& search);
};

// Reads and writes members that a class or its bases describe, even private ones. Throws if a member is missing or has
// another type.
class PrivateFieldUtils {
 public:
  template <class T, platform::Described Owner>
  static T GetPrivateFieldValue(const Owner& obj, std::string_view propName) {
    return *static_cast<const T*>(AddressOf(platform::TypeOf<Owner>(), &obj, propName, platform::TypeOf<T>()));
  }
  template <platform::Described Owner, class T>
  static void SetPrivateFieldValue(Owner& obj, std::string_view propName, T val) {
    const void* const field = AddressOf(platform::TypeOf<Owner>(), &obj, propName, platform::TypeOf<T>());
    *static_cast<T*>(const_cast<void*>(field)) = std::move(val);
  }

 private:
  static const void* AddressOf(const platform::Type& owner, const void* obj, std::string_view propName,
                               const platform::Type& expected);
};

}  // namespace client
