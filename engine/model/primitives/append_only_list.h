#pragma once

#include <utility>
#include <vector>

namespace engine {

// Collects parts of an answer during a request. Elements are only added, and never replaced.
template <class T>
class AppendOnlyList {
 public:
  // The returned list also contains elements that are added later.
  const std::vector<T>& Items() const { return _items; }

  void Add(T toAdd) { _items.push_back(std::move(toAdd)); }
  template <class Sequence>
  void AddRange(const Sequence& toAdd) {
    _items.insert(_items.end(), toAdd.begin(), toAdd.end());
  }
  void Clear() { _items.clear(); }

 private:
  std::vector<T> _items;
};

}  // namespace engine
