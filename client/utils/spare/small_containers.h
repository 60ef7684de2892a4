// Containers that the standard library doesn't have. They throw if an index is invalid.
#pragma once

#include <array>
#include <cstddef>
#include <optional>
#include <vector>

#include "platform/core/enumeration.h"
#include "platform/core/exception.h"
#include "platform/core/function_ref.h"
#include "platform/core/ordered_map.h"

namespace client {

// An absent key can be used like any other.
template <class Key, class Value>
using NullableKeyDictionary = platform::OrderedMap<std::optional<Key>, Value>;

// One value for each value of an enumeration, whatever their numbers are.
template <platform::NamedEnumeration Enum, class Value>
using EnumDictionary = std::array<Value, platform::NamedValues<Enum>().size()>;

// A ring buffer with a fixed capacity. Indices and loops use the order of places and not of age.
template <class T>
class CircularArray {
 public:
  explicit CircularArray(int numItems) {
    if (numItems < 1) throw platform::ArgumentException("numItems can't be negative or 0.", "numItems");
    _items.resize(numItems);
  }

  int Length() const { return static_cast<int>(_items.size()); }
  int Count() const { return _isLoaded ? Length() : _currentIndex; }
  auto begin() const { return _items.begin(); }
  auto end() const { return _items.begin() + Count(); }

  T& operator[](int index) {
    if (index < 0) throw platform::ArgumentException("Indexer cannot be less than 0.", "index");
    if (index >= Length()) {
      throw platform::ArgumentException(
          "Indexer cannot be greater than or equal to the number of items in the collection.", "index");
    }
    return _items[index];
  }
  // Write the new element here, and then call Next.
  T& Value() { return _items[_currentIndex]; }
  void Next() {
    _currentIndex = (_currentIndex + 1) % Length();
    _isLoaded |= _currentIndex == 0;
  }

  void SetAll(const T& value) {
    _items.assign(_items.size(), value);
    _currentIndex = 0;
    _isLoaded = true;
  }
  void Clear() {
    _currentIndex = 0;
    _isLoaded = false;
  }

 private:
  std::vector<T> _items;
  int _currentIndex = 0;
  bool _isLoaded = false;
};

// Values that are written can be read after the next swap.
template <class T>
class PrimitiveDoubleBuffer {
 public:
  explicit PrimitiveDoubleBuffer(int bufferSize) : _readBuffer(bufferSize), _writeBuffer(bufferSize) {}

  T operator[](int index) const { return _readBuffer.at(index); }
  T GetWriteValue(int index) const { return _writeBuffer.at(index); }
  void Set(int index, T value) { _writeBuffer.at(index) = std::move(value); }
  void SwapBuffers() { _readBuffer.swap(_writeBuffer); }

 private:
  std::vector<T> _readBuffer;
  std::vector<T> _writeBuffer;
};

// Values with two keys. Loops keep values with the same first key together.
template <class KeyOne, class KeyTwo, class Value>
class DoubledKeyedDictionary {
 public:
  std::size_t Count() const {
    std::size_t count = 0;
    for (const auto& [key1, row] : _data) count += row.Count();
    return count;
  }
  bool Contains(const KeyOne& key1, const KeyTwo& key2) const {
    return _data.Contains(key1) && _data.At(key1).Contains(key2);
  }
  // Returns Value() if there is none.
  Value Get(const KeyOne& key1, const KeyTwo& key2) const {
    return Contains(key1, key2) ? _data.At(key1).At(key2) : Value();
  }
  void ForEach(platform::FunctionRef<void(const KeyOne&, const KeyTwo&, const Value&)> visit) const {
    for (const auto& [key1, row] : _data) {
      for (const auto& [key2, value] : row) visit(key1, key2, value);
    }
  }

  void Set(const KeyOne& key1, const KeyTwo& key2, Value value) { _data[key1].Set(key2, std::move(value)); }
  void Add(const KeyOne& key1, const KeyTwo& key2, Value value) {
    if (!_data[key1].TryAdd(key2, std::move(value)))
      throw platform::ArgumentException("The keys have already been added", "key2");
  }
  bool Remove(const KeyOne& key1, const KeyTwo& key2) { return _data.Contains(key1) && _data.At(key1).Remove(key2); }
  void Clear() { _data.Clear(); }

 private:
  platform::OrderedMap<KeyOne, platform::OrderedMap<KeyTwo, Value>> _data;
};

}  // namespace client
