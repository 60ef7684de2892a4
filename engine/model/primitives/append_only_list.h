#pragma once

#include <utility>
#include <vector>

namespace engine {

// What a request collects for its answer: it grows, and nothing in it is replaced.
template <class T>
class AppendOnlyList {
 public:
  // Later additions show in it too.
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
