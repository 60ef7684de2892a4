// More functions for lists and maps that the standard library lacks. If there is no element to return, they return T().
#pragma once

#include <algorithm>
#include <cstddef>
#include <functional>
#include <iterator>
#include <numeric>
#include <optional>
#include <span>
#include <utility>
#include <vector>

#include "client/utils/extensions/collection_extensions.h"
#include "platform/core/exception.h"
#include "platform/core/ordered_map.h"
#include "platform/core/random.h"

namespace client {

// Returns -1 if there is none.
template <class List, class Predicate>
int IndexOf(const List& list, Predicate predicate) {
  const auto found = std::find_if(std::begin(list), std::end(list), predicate);
  return found == std::end(list) ? -1 : static_cast<int>(std::distance(std::begin(list), found));
}
template <class List, class T>
int GetIndexOf(const List& list, const T& item) {
  return IndexOf(list, [&item](const auto& element) { return element == item; });
}

template <class T>
T GetFirst(const std::vector<T>& list) {
  return list.empty() ? T() : list.front();
}
template <class T>
std::vector<T> TakeLast(const std::vector<T>& list, int n) {
  if (n < 0) throw platform::ArgumentException("n must be 0 or greater", "n");
  return {list.end() - std::min<std::ptrdiff_t>(n, std::ssize(list)), list.end()};
}
inline float GetAverage(std::span<const float> source) {
  if (source.empty()) throw platform::Exception("No elements in the list to average");
  return static_cast<float>(std::accumulate(source.begin(), source.end(), 0.0)) / static_cast<float>(source.size());
}

// A hash that doesn't depend on the order of the elements. Two equal elements cancel each other out.
template <class List>
std::size_t GetOrderIndependentHashCode(const List& source) {
  std::size_t hash = 0;
  for (const auto& element : source) hash ^= std::hash<std::remove_cvref_t<decltype(element)>>()(element);
  return hash;
}

template <class T>
T PopFirst(std::vector<T>& list) {
  return PopAt(list, 0);
}
template <class T>
T PopLast(std::vector<T>& list) {
  return PopAt(list, static_cast<int>(list.size()) - 1);
}
// Inserts one element after the other at the same index, so their order is reversed.
template <class T>
void InsertRangeAtIndex(std::vector<T>& list, int index, const std::vector<T>& valsToAdd) {
  if (valsToAdd.empty()) return;
  if (index < 0 || index > std::ssize(list)) throw platform::ArgumentException("The index is out of range", "index");
  list.insert(list.begin() + index, valsToAdd.rbegin(), valsToAdd.rend());
}

// Missing elements of the shorter list are replaced by default values.
template <class L, class R, class Aggregator>
auto ZipLongest(const std::vector<L>& left, const std::vector<R>& right, Aggregator aggregator) {
  std::vector<decltype(aggregator(L(), R()))> results;
  for (std::size_t i = 0; i < std::max(left.size(), right.size()); ++i) {
    results.push_back(aggregator(i < left.size() ? left[i] : L(), i < right.size() ? right[i] : R()));
  }
  return results;
}
// Stops at the end of the shorter list.
template <class L, class R>
std::vector<std::pair<L, R>> Zip(const std::vector<L>& left, const std::vector<R>& right) {
  std::vector<std::pair<L, R>> pairs;
  for (std::size_t i = 0; i < std::min(left.size(), right.size()); ++i) pairs.emplace_back(left[i], right[i]);
  return pairs;
}

// Puts each element at a random place, or at the next free one. The possible orders aren't equally likely.
template <class T>
std::vector<T> RandomShuffle(const std::vector<T>& source) {
  const int count = static_cast<int>(source.size());
  std::vector<T> result(count);
  std::vector<bool> isTaken(count);
  for (const T& element : source) {
    int slot = platform::Random::Range(0, count);
    while (isTaken[slot]) slot = (slot + 1) % count;
    result[slot] = element;
    isTaken[slot] = true;
  }
  return result;
}

template <class K, class V>
V GetValueOrDefault(const platform::OrderedMap<K, V>& map, const std::type_identity_t<K>& key,
                    std::type_identity_t<V> fallback = V()) {
  const V* const value = map.Find(key);
  return value ? *value : fallback;
}
// Returns the value that was removed.
template <class K, class V>
V AddOrReplace(platform::OrderedMap<K, V>& map, const std::type_identity_t<K>& key, std::type_identity_t<V> value) {
  return std::exchange(map[key], std::move(value));
}
template <class K, class V>
void TryAddToListValue(platform::OrderedMap<K, std::vector<V>>& map, const std::optional<std::type_identity_t<K>>& key,
                       std::type_identity_t<V> value) {
  if (key) map[*key].push_back(std::move(value));
}
template <class K, class V>
platform::OrderedMap<V, std::vector<K>> InvertKeyValue(const platform::OrderedMap<K, V>& map) {
  platform::OrderedMap<V, std::vector<K>> inverted;
  for (const auto& [key, value] : map) inverted[value].push_back(key);
  return inverted;
}
template <class K, class V>
platform::OrderedMap<V, std::vector<K>> InvertKeyValueList(const platform::OrderedMap<K, std::vector<V>>& map) {
  platform::OrderedMap<V, std::vector<K>> inverted;
  for (const auto& [key, items] : map) {
    for (const V& item : items) inverted[item].push_back(key);
  }
  return inverted;
}

}  // namespace client
