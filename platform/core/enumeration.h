// Enumerations that know the names of their values. The one list of values stands beside the enumeration:
//
//   enum class RarityType : std::int32_t { Common, Rare };
//   constexpr auto ValuesOf(RarityType) { return platform::Enumeration<RarityType::Common, RarityType::Rare>; }
//
// Text, dictionary keys and the order in which values are visited all come from that list.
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

template <auto Value>
consteval std::string_view NameOfValue() {
  // "... [Value = engine::RarityType::Common]"
  constexpr std::string_view text = __PRETTY_FUNCTION__;
  constexpr std::size_t begin = text.rfind(':') + 1;
  return text.substr(begin, text.size() - 1 - begin);
}

template <class E, std::size_t N>
consteval bool AreInOrder(const std::array<NamedValue<E>, N>& values) {
  // Negative values come last.
  return std::is_sorted(values.begin(), values.end(), [](const NamedValue<E>& left, const NamedValue<E>& right) {
    return static_cast<std::uint64_t>(left.Value) < static_cast<std::uint64_t>(right.Value);
  });
}

template <auto First, auto... Others>
consteval auto ListValues() {
  constexpr std::array<NamedValue<decltype(First)>, 1 + sizeof...(Others)> values{
      {{First, NameOfValue<First>()}, {Others, NameOfValue<Others>()}...}};
  static_assert(AreInOrder(values), "List the values in ascending order");
  return values;
}

template <class E>
inline constexpr auto ValuesOfType = ValuesOf(E{});

}  // namespace detail

template <auto... Values>
inline constexpr auto Enumeration = detail::ListValues<Values...>();

template <class E>
concept NamedEnumeration = std::is_enum_v<E> && requires(E value) { ValuesOf(value); };

// Every named value with its name, ascending.
template <NamedEnumeration E>
constexpr const auto& NamedValues() {
  return detail::ValuesOfType<E>;
}

// Empty for a number without a name.
template <NamedEnumeration E>
constexpr std::string_view NameOf(E value) {
  for (const NamedValue<E>& named : NamedValues<E>()) {
    if (named.Value == value) return named.Name;
  }
  return {};
}

// The name, or the number where it has none.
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
