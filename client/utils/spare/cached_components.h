/*
 * Looks up a node's components by type and keeps weak references to the results, so repeated
 * lookups don't search the node again. One class fills a map on demand, and the other resolves a
 * single type in its constructor.
 */
#pragma once

#include <typeindex>
#include <unordered_map>

#include "platform/scene/component.h"

namespace client {

// Remembers which component of a node has a certain type, or that there is none. `force` searches again if there was
// none.
class CachedComponents {
 public:
  explicit CachedComponents(platform::Weak<platform::Node> owner) : Owner(std::move(owner)) {}

  template <std::derived_from<platform::Component> T>
  platform::Ptr<T> Get(bool forceGetComponentIfCacheIsNull = false) {
    if (!Owner) return nullptr;
    const auto [entry, isNew] = _components.try_emplace(typeid(T));
    // Absence is remembered too: an entry that is null is searched for again only if the caller
    // forces it.
    if (isNew || (!entry->second && forceGetComponentIfCacheIsNull)) entry->second = Owner->Get<T>();
    return static_cast<T*>(entry->second.Get());
  }
  template <class T>
  bool Has(bool forceGetComponentIfCacheIsNull = false) {
    return static_cast<bool>(Get<T>(forceGetComponentIfCacheIsNull));
  }
  template <class T>
  T& GetOrCreate() {
    // The search is forced because a remembered absence may be out of date, and Add would then
    // create a second component.
    if (!Has<T>(true)) Owner->Add<T>();
    return *Get<T>(true);
  }
  void Dispose() { _components.clear(); }

  const platform::Weak<platform::Node> Owner;

 private:
  std::unordered_map<std::type_index, platform::Weak<platform::Component>> _components;
};

template <class T>
struct CachedComponent {
  explicit CachedComponent(platform::Node& owner) : Owner(owner), Component(owner.Get<T>()) {}

  const platform::Weak<platform::Node> Owner;
  const platform::Weak<T> Component;
};

}  // namespace client
