/*
 * Searches, changes and runs an ordered list of components. A controller either borrows content's
 * list through `_content` or holds its own in `_own`, and Components() hides which of the two it
 * is. Adding, replacing, removing and sorting go through Own(), which copies a borrowed list once
 * and resets the cached masks of phases and types. The next query computes them again in
 * FindPhases or FindTypes. Searches by type ask the type mask first and walk the list only if a
 * match is possible.
 */
#include "engine/model/entity/component_controller.h"

#include <algorithm>
#include <mutex>

#include "engine/contracts/context.h"
#include "platform/core/description.h"

namespace engine {

const EntityGameComponentController& EntityGameComponentController::Empty() {
  static const EntityGameComponentController empty;
  return empty;
}

const EntityGameComponentController& EntityGameComponentController::FollowedBy(
    const EntityGameComponentController& booster) const {
  static std::mutex guard;  // one mutex for all lists, because each list is requested only once in a run
  const std::lock_guard lock(guard);
  // The booster's address is the key, and a cached list is never rebuilt. So neither this list nor
  // the booster's may change or move once they have been combined.
  for (const auto& [of, list] : _boosted) {
    if (of == &booster) return *list;
  }
  ComponentList components = Components();
  components.insert(components.end(), booster.begin(), booster.end());
  auto list = std::make_unique<EntityGameComponentController>(std::move(components));
  // Growing `_boosted` moves the pairs but not the controllers behind the unique_ptrs, so
  // references returned earlier stay valid.
  return *_boosted.emplace_back(&booster, std::move(list)).second;
}

const IGameComponent* EntityGameComponentController::Search(int query, bool includeInheritance) const {
  for (const Component& component : Components()) {
    if (component && Matches(*component, query, includeInheritance)) return component.Get();
  }
  return nullptr;
}

platform::Ptr<const IGameComponent> EntityGameComponentController::Get(const platform::Guid& id) const {
  for (const Component& component : Components()) {
    if (component && component->Id == id) return component;
  }
  return nullptr;
}

EntityGameComponentController::ComponentList& EntityGameComponentController::Own() {
  if (_content) {
    // References without an owner, because content outlives the entity, and threads that share a reference count would
    // slow each other down.
    _own.reserve(Count() + 1);
    for (const Component& component : *_content) _own.emplace_back(nullptr, component.Get());
    // Cleared only after the copy, because Count() and the loop above still read content's list
    // through it.
    _content = nullptr;
  }
  // The caller makes its change after this returns, so it must not query phases or types before it
  // is done, or the old result would be cached again. The counter also rises if the caller then
  // finds nothing to remove.
  _phases = UnknownPhases;
  _types = UnknownTypes;
  ++_changes;
  return _own;
}

PhaseMask EntityGameComponentController::FindPhases(IGameSystemsController& systems) const {
  // Only one of the two sources has components: `_own` stays empty while `_content` is set.
  PhaseMask phases = _content ? _content->Phases(systems) : 0;
  for (const Component& component : _own) {
    if (component) phases |= component->Phases(systems);
  }
  // Threads that share a content controller may compute this at the same time. They store the same
  // value, so no lock or stronger order is needed.
  std::atomic_ref(_phases).store(phases, std::memory_order_relaxed);
  return phases;
}

GameComponentTypeCache::TypeFilter EntityGameComponentController::FindTypes() const {
  // An empty list gives 0, which is a known result and differs from UnknownTypes, so it is not
  // computed again.
  TypeFilter types = _content ? _content->Types() : 0;
  for (const Component& component : _own) {
    if (component) types |= GameComponentTypeCache::FilterOf(component->CachedHashCode());
  }
  std::atomic_ref(_types).store(types, std::memory_order_relaxed);
  return types;
}

void EntityGameComponentController::Replace(const platform::Guid& toReplace, Component replacement) {
  for (Component& component : Own()) {
    if (component && component->Id == toReplace) {
      // The new component takes over the old one's position, so the order of the list is kept.
      // `replacement` is moved from only on this path, and is still intact for Add below.
      _removed.push_back(std::exchange(component, std::move(replacement)));
      return;
    }
  }
  Add(std::move(replacement));
}

void EntityGameComponentController::Remove(const IGameComponent& toRemove) {
  // Own() has to come before the search, because RemoveAt needs an iterator into `_own` and not
  // into content's list. The search compares addresses, not ids; without a match it gives end(),
  // which RemoveAt ignores.
  ComponentList& components = Own();
  RemoveAt(std::ranges::find(components, &toRemove, &Component::Get));
}

void EntityGameComponentController::Remove(const std::type_info& type) {
  const int code = GameComponentTypeCache::GetHashCodeForType(type);
  ComponentList& components = Own();
  const auto last = std::find_if(components.rbegin(), components.rend(), [code](const Component& component) {
    return component && component->CachedHashCode() == code;
  });
  // base() of a reverse iterator points one past its element. In the list A B A C, a search for A
  // stops at index 2, base() is index 3, and prev leads back to 2.
  RemoveAt(last == components.rend() ? components.end() : std::prev(last.base()));
}

void EntityGameComponentController::RemoveAt(ComponentList::iterator component) {
  if (component == _own.end()) return;
  _removed.push_back(std::move(*component));
  _own.erase(component);
}

void EntityGameComponentController::OrderByExecutionOrder() {
  // A simple insertion sort, because the lists are short and nearly always in order already.
  ComponentList& components = Own();
  const auto isEarlier = [](const Component& left, const Component& right) {
    return left && right && left->ExecutionOrder() < right->ExecutionOrder();
  };
  // Everything before `component` is already sorted. upper_bound finds the place behind all equal
  // orders, which keeps their sequence, and rotate moves the component there. With orders 0, 5, 0
  // the last one goes to index 1, giving 0, 0, 5.
  for (auto component = components.begin(); component != components.end(); ++component) {
    std::rotate(std::upper_bound(components.begin(), component, *component, isEarlier), component, component + 1);
  }
}

void EntityGameComponentController::Execute(ComponentLifecycleType lifecycle, IGameSpinContext& context,
                                            IGameSystemsController& systems) {
  // A system may change the list while it runs, which can switch from content's list to `_own` or
  // reallocate it. So the list is fetched again in each round and addressed by index, as an
  // iterator could become invalid.
  for (std::size_t i = 0;; ++i) {
    const ComponentList& components = Components();
    if (i >= components.size()) break;
    const IGameComponent* const component = components[i].Get();
    if (!component) continue;
    context.SetActiveComponent(*component);
    if (component->ActsIn(lifecycle, systems)) systems.Get(*component)->Execute(lifecycle, context, *component);
  }
}

void EntityGameComponentController::Describe(platform::Description<EntityGameComponentController>& type) {
  type.Named("Varnhold.Core.Data.ECS.EntityGameComponentController", "Varnhold.Core.Data")
      .Member<&EntityGameComponentController::_own>("Components");
}

}  // namespace engine
