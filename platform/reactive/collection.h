// A list that reports its changes. Each is reported after it has happened. Pass the list to other code as a constant
// reference.
#pragma once

#include <algorithm>
#include <span>
#include <vector>

#include "platform/reactive/subject.h"

namespace platform {

namespace detail {
void CheckCollectionIndex(int index, int count);
}

template <class T>
class ReactiveCollection {
 public:
  struct ItemEvent {
    int Index;
    T Value;
  };
  struct ReplaceEvent {
    int Index;
    T OldValue;
    T NewValue;
  };

  int Count() const { return static_cast<int>(_items.size()); }
  bool IsEmpty() const { return _items.empty(); }
  bool Contains(const T& item) const { return std::find(begin(), end(), item) != end(); }
  // These functions throw if the index is invalid.
  const T& operator[](int index) const {
    detail::CheckCollectionIndex(index, Count());
    return _items[index];
  }
  const std::vector<T>& Items() const { return _items; }
  auto begin() const { return _items.begin(); }
  auto end() const { return _items.end(); }

  void Add(T item) { Insert(Count(), std::move(item)); }
  void Insert(int index, T item) {
    detail::CheckCollectionIndex(index, Count() + 1);
    _items.insert(begin() + index, item);
    _added.OnNext({index, std::move(item)});
    _countChanged.OnNext(Count());
  }
  void Set(int index, T item) {
    const ReplaceEvent event{index, (*this)[index], item};
    _items[index] = std::move(item);
    _replaced.OnNext(event);
  }
  void RemoveAt(int index) {
    const ItemEvent event{index, (*this)[index]};
    _items.erase(begin() + index);
    _removed.OnNext(event);
    _countChanged.OnNext(Count());
  }
  // Removes the first equal item. Returns false if there is none.
  bool Remove(const T& item) {
    const auto place = std::find(begin(), end(), item);
    if (place == end()) return false;
    RemoveAt(static_cast<int>(place - begin()));
    return true;
  }
  // Reports a reset, even if the list was empty, and no removals.
  void Clear() {
    const std::vector<T> items = std::exchange(_items, {});
    _reset.OnNext();
    if (!items.empty()) _countChanged.OnNext(Count());
  }

  // Makes the list equal to the new one with few notifications. First replaces the items that differ, then appends
  // items or removes them from the end.
  void CollectionAddChangeRemove(std::span<const T> newValues, FunctionRef<bool(const T&, const T&)> isDifferent) {
    const int count = static_cast<int>(newValues.size());
    for (int i = 0; i < count; ++i) {
      if (i >= Count()) {
        Add(newValues[i]);
      } else if (isDifferent(_items[i], newValues[i])) {
        Set(i, newValues[i]);
      }
    }
    while (Count() > count) RemoveAt(Count() - 1);
  }

  Observable<ItemEvent> ObserveAdd() const { return _added; }
  Observable<ItemEvent> ObserveRemove() const { return _removed; }
  Observable<ReplaceEvent> ObserveReplace() const { return _replaced; }
  Observable<Unit> ObserveReset() const { return _reset; }
  Observable<int> ObserveCountChanged() const { return _countChanged; }
  Observable<Unit> ObserveAnyChange() const { return MergeWithoutReturnValue(_countChanged, _replaced); }

  // First reports the current items as if they had just been added, including those that the function adds meanwhile.
  template <class Function>
  Subscription ObserveAddIncludeCurrent(Function onNext) const {
    for (int i = 0; i < Count(); ++i) onNext(ItemEvent{i, _items[i]});
    return _added.Subscribe(std::move(onNext));
  }

 private:
  std::vector<T> _items;
  Subject<ItemEvent> _added;
  Subject<ItemEvent> _removed;
  Subject<ReplaceEvent> _replaced;
  Subject<Unit> _reset;
  Subject<int> _countChanged;
};

}  // namespace platform
