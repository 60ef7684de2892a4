// A parameter of an analytics event. It keeps its kind, since each outside service wants it converted in its own way.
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
  // Services take a list as one text, so its items are kept as texts.
  using List = std::vector<std::string>;
  using Variant = std::variant<std::monostate, bool, std::int64_t, float, double, std::string, platform::Guid,
                               platform::DateTime, Enumerator, List>;

  // Absent, which is not the same as an empty text.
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
  // Null for a value of another kind.
  template <class T>
  const T* As() const {
    return std::get_if<T>(&_value);
  }
  const Variant& Kind() const { return _value; }

  // Empty if absent; "True", "4.99", an enumerator's name, "[a,b]".
  std::string ToString() const;

  bool operator==(const AnalyticsValue&) const = default;

 private:
  Variant _value;
};

using AnalyticsParameters = platform::OrderedMap<std::string, AnalyticsValue>;

}  // namespace engine
