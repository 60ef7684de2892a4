// A map that contains a value for every value of an enumeration, so no key is ever missing. It is saved like other
// maps. If saved text doesn't contain a key, its initial value is kept. The map allocates no memory, so copies are
// cheap.
#pragma once

#include <array>
#include <cstddef>
#include <utility>

#include "platform/core/enumeration.h"
#include "platform/core/exception.h"

namespace platform {

template <NamedEnumeration Key, class Value>
class EnumerationMap {
 public:
  explicit EnumerationMap(const Value& first = {}) {
    for (std::size_t i = 0; i < Size; ++i) _entries[i] = {static_cast<Key>(i), first};
  }

  // Throws an ArgumentException for a number that is not a value of the enumeration.
  const Value& operator[](Key key) const {
    const auto index = static_cast<std::size_t>(key);
    if (index >= Size) throw ArgumentException("The enumeration has no value " + ToString(key), "key");
    return _entries[index].second;
  }
  Value& operator[](Key key) { return const_cast<Value&>(std::as_const(*this)[key]); }

  static constexpr std::size_t Count() { return Size; }
  // For use in a loop: `for (const auto& [key, value] : map)`. The keys are in ascending order.
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }

  friend bool operator==(const EnumerationMap&, const EnumerationMap&) = default;

 private:
  static constexpr std::size_t Size = NamedValues<Key>().size();
  static_assert(static_cast<std::size_t>(NamedValues<Key>().back().Value) == Size - 1,
                "The enumeration has to count from 0 without gaps");

  std::array<std::pair<Key, Value>, Size> _entries;
};

}  // namespace platform
