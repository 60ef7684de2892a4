// Enumerations whose values have names. All values are listed once, next to the enumeration:
//
//   enum class RarityType : std::int32_t { Common, Rare };
//   constexpr auto ValuesOf(RarityType) { return platform::Enumeration<RarityType::Common, RarityType::Rare>; }
//
// The names, the keys in saved text and the order of loops all come from this list.
#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

namespace platform {

template <class E>
struct NamedValue {
  E Value;
  std::string_view Name;
};

namespace detail {

template <auto... Values>
consteval auto ListValues() {
  std::array values{NamedValue{Values, std::string_view()}...};
  // The text ends with "[Values = <engine::RarityType::Common, engine::RarityType::Rare>]" and is read from its end.
  // One text for all values compiles much faster than a separate text for each.
  const char* end = __PRETTY_FUNCTION__ + sizeof(__PRETTY_FUNCTION__) - std::size(">]");
  for (std::size_t i = values.size(); i-- > 0;) {
    const char* begin = end;
    while (begin[-1] != ':') --begin;
    values[i].Name = {begin, end};
    for (end = begin; *end != ',' && *end != '<';) --end;
    if ((*end == '<') != (i == 0)) throw "An enumeration with names stands in no template";
    // Compared as unsigned numbers, so negative values must come last.
    if (i > 0 && static_cast<std::uint64_t>(values[i - 1].Value) >= static_cast<std::uint64_t>(values[i].Value)) {
      throw "List the values in ascending order";
    }
  }
  return values;
}

template <class E>
inline constexpr auto ValuesOfType = ValuesOf(E{});

}  // namespace detail

template <auto... Values>
inline constexpr auto Enumeration = detail::ListValues<Values...>();

template <class E>
concept NamedEnumeration = std::is_enum_v<E> && requires(E value) { ValuesOf(value); };

// All values with their names, in ascending order.
template <NamedEnumeration E>
constexpr const auto& NamedValues() {
  return detail::ValuesOfType<E>;
}

// Returns an empty text for a number without a name.
template <NamedEnumeration E>
constexpr std::string_view NameOf(E value) {
  for (const NamedValue<E>& named : NamedValues<E>()) {
    if (named.Value == value) return named.Name;
  }
  return {};
}

// Returns the name, or the number if there is no name.
template <NamedEnumeration E>
std::string ToString(E value) {
  const std::string_view name = NameOf(value);
  return name.empty() ? std::to_string(static_cast<std::int64_t>(value)) : std::string(name);
}

template <NamedEnumeration E>
constexpr std::optional<E> ParseName(std::string_view name) {
  for (const NamedValue<E>& named : NamedValues<E>()) {
    if (named.Name == name) return named.Value;
  }
  return std::nullopt;
}

}  // namespace platform
