// Hash maps and sets with a fixed order, because the order is part of the game's rules. Entries are visited in the
// order in which they were added. But a new entry takes the place of the entry that was removed last. Clear() forgets
// these free places, and so does removing the last element of a set, while an empty map keeps them. A copy behaves
// exactly like its original.
//
// Loops may add and remove entries, even the current one. They read the map at each step, and visit a new entry if its
// place comes later. Adding moves entries in memory, as in a vector, so pointers and references to them become invalid.
//
// Up to eight entries are stored in a short array without a hash table.
#pragma once

#include <algorithm>
#include <bit>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <iterator>
#include <limits>
#include <optional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "platform/core/scratch_list.h"

namespace platform {

[[noreturn]] void ThrowMissingKey(const std::string& key);

// The common part of maps and sets. The entries of a set are its elements.
template <class Key, class Entry>
class OrderedTable {
  static constexpr bool IsSet = std::is_same_v<Entry, const Key>;

  template <class Table, class Item>
  class Walk {
   public:
    using value_type = std::remove_const_t<Item>;
    using difference_type = std::ptrdiff_t;

    Walk() = default;
    Walk(Table* table, std::size_t index) : _table(table), _index(index) { PassHoles(); }

    Item& operator*() const { return *_table->_slots[_index].Content; }
    Item* operator->() const { return &**this; }
    Walk& operator++() {
      ++_index;
      PassHoles();
      return *this;
    }
    Walk operator++(int) { return std::exchange(*this, Walk(_table, _index + 1)); }
    friend bool operator==(const Walk& left, const Walk& right) { return left._index == right._index; }

   private:
    void PassHoles() {
      while (_index < _table->_slots.size() && !_table->_slots[_index].Content) ++_index;
      if (_index >= _table->_slots.size()) _index = AtEnd;
    }

    Table* _table = nullptr;
    std::size_t _index = AtEnd;
  };

 public:
  using value_type = std::remove_const_t<Entry>;
  using iterator = Walk<OrderedTable, Entry>;
  using const_iterator = Walk<const OrderedTable, const Entry>;

  // Not defaulted, because a record could then not contain a map of its own type.
  OrderedTable() {}
  ~OrderedTable() {}
  OrderedTable(const OrderedTable& other)
      : _slots(other._slots), _buckets(other._buckets), _lastFreed(other._lastFreed), _count(other._count) {}
  OrderedTable(OrderedTable&& other) noexcept { Swap(other); }
  OrderedTable& operator=(OrderedTable other) noexcept {
    Swap(other);
    return *this;
  }

  std::size_t Count() const { return _count; }
  bool IsEmpty() const { return _count == 0; }
  bool Contains(const Key& key) const { return IndexOf(key) != None; }
  void Reserve(std::size_t count) { _slots.reserve(count); }

  bool Remove(const Key& key) {
    const Index index = IndexOf(key);
    if (index == None) return false;
    // `key` may refer to the entry itself, so it must not be used after this.
    if (!_buckets.empty()) Unlink(index);
    _slots[index].Content.reset();
    _slots[index].Next = std::exchange(_lastFreed, index);
    --_count;
    if (IsSet && _count == 0) Clear();
    return true;
  }

  void Clear() {
    _slots.clear();
    _buckets.clear();
    _lastFreed = None;
    _count = 0;
  }

  iterator begin() { return {this, 0}; }
  iterator end() { return {}; }
  const_iterator begin() const { return {this, 0}; }
  const_iterator end() const { return {}; }

  // True if both contain equal entries in the same order.
  friend bool operator==(const OrderedTable& left, const OrderedTable& right) {
    return left._count == right._count && std::equal(left.begin(), left.end(), right.begin());
  }

 protected:
  const Entry* FindEntry(const Key& key) const {
    const Index index = IndexOf(key);
    return index == None ? nullptr : &*_slots[index].Content;
  }

  // The key must not exist yet. The arguments must not refer to entries, because adding moves them.
  template <class... Arguments>
  Entry& AddEntry(Arguments&&... arguments) {
    if (_lastFreed == None) AddFreeSlot();
    const Index index = _lastFreed;
    Slot& slot = _slots[index];
    slot.Content.emplace(std::forward<Arguments>(arguments)...);
    _lastFreed = slot.Next;
    ++_count;
    if (!_buckets.empty()) Link(index);
    return *slot.Content;
  }

 private:
  using Index = std::int32_t;
  static constexpr Index None = -1;
  static constexpr std::size_t AtEnd = std::numeric_limits<std::size_t>::max();
  static constexpr std::size_t MaxWithoutBuckets = 8;

  struct Slot {
    Slot() = default;
    Slot(const Slot&) = default;
    // Must be noexcept. Otherwise a growing vector would copy the entries if copying a key can throw.
    Slot(Slot&&) noexcept = default;

    std::optional<Entry> Content;
    // For a free slot, the one that was freed before it. Otherwise the next slot of the same bucket.
    Index Next = None;
  };

  static const Key& KeyOf(const Entry& entry) {
    if constexpr (IsSet) {
      return entry;
    } else {
      return entry.first;
    }
  }

  Index IndexOf(const Key& key) const {
    if (!_buckets.empty()) {
      Index index = _buckets[BucketOf(key)];
      while (index != None && !(KeyOf(*_slots[index].Content) == key)) index = _slots[index].Next;
      return index;
    }
    for (std::size_t i = 0; i < _slots.size(); ++i) {
      if (_slots[i].Content && KeyOf(*_slots[i].Content) == key) return static_cast<Index>(i);
    }
    return None;
  }

  std::size_t BucketOf(const Key& key) const {
    // The multiplication is needed because the hash of a number is the number itself. The upper bits of the result are
    // distributed best.
    const std::uint64_t spread = std::uint64_t{std::hash<Key>()(key)} * 0x9E37'79B9'7F4A'7C15;
    return spread >> (std::countl_zero(std::uint64_t{_buckets.size()}) + 1);
  }

  void AddFreeSlot() {
    if (_slots.empty()) _slots.reserve(MaxWithoutBuckets);
    _slots.emplace_back();
    if (_slots.size() > std::max(MaxWithoutBuckets, _buckets.size())) {
      _buckets.assign(std::bit_ceil(_slots.size()), None);
      for (std::size_t i = 0; i < _slots.size(); ++i) {
        if (_slots[i].Content) Link(static_cast<Index>(i));
      }
    }
    _lastFreed = static_cast<Index>(_slots.size() - 1);
  }

  void Link(Index index) {
    _slots[index].Next = std::exchange(_buckets[BucketOf(KeyOf(*_slots[index].Content))], index);
  }

  void Unlink(Index index) {
    Index* link = &_buckets[BucketOf(KeyOf(*_slots[index].Content))];
    while (*link != index) link = &_slots[*link].Next;
    *link = _slots[index].Next;
  }

  void Swap(OrderedTable& other) noexcept {
    _slots.swap(other._slots);
    _buckets.swap(other._buckets);
    std::swap(_lastFreed, other._lastFreed);
    std::swap(_count, other._count);
  }

  // Recycled memory, because most maps are small, and are created and destroyed together with their records.
  std::vector<Slot, RecyclingAllocator<Slot>> _slots;
  std::vector<Index, RecyclingAllocator<Index>> _buckets;
  Index _lastFreed = None;
  std::uint32_t _count = 0;
};

// For use in a loop: `for (const auto& [key, value] : map)`.
template <class Key, class Value>
class OrderedMap : public OrderedTable<Key, std::pair<const Key, Value>> {
 public:
  OrderedMap() = default;
  // If several entries have the same key, the last one is used.
  OrderedMap(std::initializer_list<std::pair<const Key, Value>> entries) {
    this->Reserve(entries.size());
    for (const auto& [key, value] : entries) Set(key, value);
  }

  // Returns null if the key is missing.
  const Value* Find(const Key& key) const {
    const auto* const entry = this->FindEntry(key);
    return entry ? &entry->second : nullptr;
  }
  Value* Find(const Key& key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }

  // Throws an Exception if the key is missing.
  const Value& At(const Key& key) const {
    const Value* const value = Find(key);
    if (!value) ThrowMissingKey(TextOf(key));
    return *value;
  }
  Value& At(const Key& key) { return const_cast<Value&>(std::as_const(*this).At(key)); }

  // Adds a default value if the key is missing.
  Value& operator[](const Key& key) {
    Value* const value = Find(key);
    return value ? *value : this->AddEntry(Key(key), Value()).second;
  }

  void Set(const Key& key, Value value) {
    if (Value* const present = Find(key)) {
      *present = std::move(value);
    } else {
      this->AddEntry(Key(key), std::move(value));
    }
  }

  // Returns false and changes nothing if the key exists.
  bool TryAdd(const Key& key, Value value) {
    if (this->Contains(key)) return false;
    this->AddEntry(Key(key), std::move(value));
    return true;
  }

 private:
  static std::string TextOf(const Key& key) {
    if constexpr (requires { std::string(key.ToString()); }) {
      return key.ToString();
    } else if constexpr (std::convertible_to<Key, std::string>) {
      return key;
    } else if constexpr (std::is_enum_v<Key>) {
      return std::to_string(static_cast<std::underlying_type_t<Key>>(key));
    } else if constexpr (std::is_arithmetic_v<Key>) {
      return std::to_string(key);
    } else {
      return {};
    }
  }
};

template <class T>
class OrderedSet : public OrderedTable<T, const T> {
 public:
  OrderedSet() = default;
  OrderedSet(std::initializer_list<T> elements) {
    this->Reserve(elements.size());
    for (const T& element : elements) Add(element);
  }

  // Returns false if the set already contains the element.
  bool Add(T element) {
    if (this->Contains(element)) return false;
    this->AddEntry(std::move(element));
    return true;
  }
};

}  // namespace platform
