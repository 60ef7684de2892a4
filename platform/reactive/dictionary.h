// An OrderedMap that reports its changes. Each is reported after it has happened. Pass it to other code as a constant
// reference.
#pragma once

#include <vector>

#include "platform/core/exception.h"
#include "platform/core/ordered_map.h"
#include "platform/reactive/property.h"
#include "platform/reactive/subject.h"

namespace platform {

template <class K, class V>
class ReactiveDictionary {
 public:
  struct EntryEvent {
    K Key;
    V Value;
  };
  struct ReplaceEvent {
    K Key;
    V OldValue;
    V NewValue;
  };

  int Count() const { return static_cast<int>(_entries.Count()); }
  bool IsEmpty() const { return _entries.IsEmpty(); }
  bool Contains(const K& key) const { return _entries.Contains(key); }
  const V* Find(const K& key) const { return _entries.Find(key); }
  const V& At(const K& key) const { return _entries.At(key); }
  const OrderedMap<K, V>& Entries() const { return _entries; }
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }

  // Throws if the key exists.
  void Add(K key, V value) {
    if (!_entries.TryAdd(key, value)) throw ArgumentException("The key has already been added", "key");
    _added.OnNext({std::move(key), std::move(value)});
    _countChanged.OnNext(Count());
  }
  // If the key exists, a replacement is reported, even if the value is equal.
  void Set(K key, V value) {
    V* const present = _entries.Find(key);
    if (!present) return Add(std::move(key), std::move(value));
    ReplaceEvent event{std::move(key), std::exchange(*present, value), value};
    _replacements->Holds > 0 ? _replacements->Held.push_back(std::move(event)) : _replacements->Stream.OnNext(event);
  }
  bool Remove(const K& key) {
    const V* const present = _entries.Find(key);
    if (!present) return false;
    const EntryEvent event{key, *present};
    _entries.Remove(key);
    _removed.OnNext(event);
    _countChanged.OnNext(Count());
    return true;
  }
  // Reports a reset, even if the dictionary was empty, and no removals.
  void Clear() {
    const OrderedMap<K, V> entries = std::exchange(_entries, {});
    _reset.OnNext();
    if (!entries.IsEmpty()) _countChanged.OnNext(Count());
  }

  // Replacements are reported when the last of these holds ends. Additions and removals are reported at once.
  Hold HoldNotifications() {
    ++_replacements->Holds;
    return Hold([replacements = _replacements] {
      if (--replacements->Holds > 0) return;
      for (const ReplaceEvent& event : std::exchange(replacements->Held, {})) replacements->Stream.OnNext(event);
    });
  }

  Observable<EntryEvent> ObserveAdd() const { return _added; }
  Observable<EntryEvent> ObserveRemove() const { return _removed; }
  Observable<ReplaceEvent> ObserveReplace() const { return _replacements->Stream; }
  Observable<Unit> ObserveReset() const { return _reset; }
  Observable<int> ObserveCountChanged() const { return _countChanged; }
  // This stream and the next one don't report Clear().
  Observable<Unit> ObserveAnyChange() const { return MergeWithoutReturnValue(_added, _removed, ObserveReplace()); }
  // Emits the key at once, and again whenever its entry is added, removed or replaced.
  Observable<K> ObserveAnyChangeToKey(const K& key) const {
    const auto keyOf = [](const auto& event) { return event.Key; };
    return Merge<K>(
               {ReactiveProperty<K>(key), _added.Select(keyOf), _removed.Select(keyOf), ObserveReplace().Select(keyOf)})
        .Where([key](const K& changed) { return changed == key; });
  }

  // First reports the current entries as if they had just been added. The function may remove and add entries.
  template <class Function>
  Subscription ObserveAddIncludeCurrent(Function onNext) const {
    for (const auto& [key, value] : _entries) onNext(EntryEvent{key, value});
    return _added.Subscribe(std::move(onNext));
  }

 private:
  // A separate object, because a hold may live longer than the dictionary.
  struct Replacements : Object {
    Subject<ReplaceEvent> Stream;
    std::vector<ReplaceEvent> Held;
    int Holds = 0;
  };

  OrderedMap<K, V> _entries;
  Subject<EntryEvent> _added;
  Subject<EntryEvent> _removed;
  Ref<Replacements> _replacements = Make<Replacements>();
  Subject<Unit> _reset;
  Subject<int> _countChanged;
};

}  // namespace platform
