// A parameter of an analytics event. It keeps its type, because each outside service needs a different conversion.
#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "platform/core/date_time.h"
#include "platform/core/enumeration.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

class AnalyticsValue {
 public:
  struct Enumerator {
    std::string Name;
    std::int64_t Number = 0;
    bool operator==(const Enumerator&) const = default;
  };
  // The items of a list are stored as texts, because services receive a list as one text.
  using List = std::vector<std::string>;
  using Variant = std::variant<std::monostate, bool, std::int64_t, float, double, std::string, platform::Guid,
                               platform::DateTime, Enumerator, List>;

  // An absent value, which is not the same as an empty text.
  AnalyticsValue() = default;
  template <class T>
    requires std::constructible_from<Variant, T>
  AnalyticsValue(T value) : _value(std::move(value)) {}
  template <platform::NamedEnumeration E>
  AnalyticsValue(E value) : _value(Enumerator{platform::ToString(value), static_cast<std::int64_t>(value)}) {}
  template <class T>
  AnalyticsValue(const std::optional<T>& value) : AnalyticsValue(value ? AnalyticsValue(*value) : AnalyticsValue()) {}
  AnalyticsValue(const std::vector<std::int64_t>& numbers);

  bool IsAbsent() const { return std::holds_alternative<std::monostate>(_value); }
  // Returns null if the value has another type.
  template <class T>
  const T* As() const {
    return std::get_if<T>(&_value);
  }
  const Variant& Kind() const { return _value; }

  // For example "True", "4.99", the name of an enumerator, or "[a,b]". An absent value gives an empty text.
  std::string ToString() const;

  bool operator==(const AnalyticsValue&) const = default;

 private:
  Variant _value;
};

using AnalyticsParameters = platform::OrderedMap<std::string, AnalyticsValue>;

}  // namespace engine
