// The ordered list of an entity's or a booster's components.
//
// Content owns constant controllers, which are only read. The controller of an entity in play starts with content's
// list and copies it only when a component is added or removed. It also stores the data of the components during a
// spin, with one state object for each type of state.
#pragma once

#include <atomic>
#include <concepts>
#include <memory>
#include <utility>
#include <vector>

#include "engine/contracts/game_systems.h"
#include "engine/model/entity/component.h"
#include "engine/model/entity/component_type_cache.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/core/recycled.h"
#include "platform/core/scratch_list.h"

namespace engine {

class IEntityDecorator;
class IGameSpinContext;

// Data that a component stores for its entity during a spin.
class IComponentState : public platform::Recycled {
 public:
  virtual ~IComponentState() = default;
};

class EntityGameComponentController final : public platform::Object, public IGameIntegrityTestable {
 public:
  using Component = platform::Ref<const IGameComponent>;
  using ComponentList = platform::ScratchList<Component>;

  EntityGameComponentController() = default;
  explicit EntityGameComponentController(ComponentList components) : _own(std::move(components)) {}
  // For an entity in play. It starts with the list of content's controller, which must outlive it, and with everything
  // that is cached there.
  explicit EntityGameComponentController(platform::Ptr<const EntityGameComponentController> content)
      : _content(content && content->_content ? content->_content : content.Get()) {
    if (!_content) return;
    _phases = _content->KnownPhases();
    _types = _content->KnownTypes();
  }

  // A shared controller without components, for entities that are missing in content.
  static const EntityGameComponentController& Empty();

  // A list of these components followed by those of the booster, for a boosted symbol. Content caches each such list,
  // because hundreds of simulated runs use it at the same time.
  const EntityGameComponentController& FollowedBy(const EntityGameComponentController& booster) const;

  const ComponentList& Components() const { return _content ? _content->_own : _own; }
  std::size_t Count() const { return Components().size(); }
  auto begin() const { return Components().begin(); }
  auto end() const { return Components().end(); }

  // The first component of type T. With `includeInheritance`, also finds components that derive from T or implement it.
  template <class T>
  platform::Ptr<const T> Get(bool includeInheritance) const {
    const IGameComponent* const found = Find(GameComponentTypeCache::HashCodeOf<T>(), includeInheritance);
    return Cast<T>(found);
  }
  platform::Ptr<const IGameComponent> Get(const platform::Guid& id) const;

  template <class T>
  bool Has(bool includeInheritance) const {
    return Find(GameComponentTypeCache::HashCodeOf<T>(), includeInheritance) != nullptr;
  }
  bool Has(const std::type_info& type, bool includeInheritance) const {
    return Find(GameComponentTypeCache::GetHashCodeForType(type), includeInheritance) != nullptr;
  }

  // False if one of these types is certainly missing.
  bool MayHaveAll(GameComponentTypeCache::TypeFilter types) const { return (KnownTypes() & types) == types; }

  // Visits all matches in the order of the list, including components that are appended during the loop.
  template <class T, std::invocable<const T&> Visit>
  void ForEach(bool includeInheritance, Visit&& visit) const {
    const int query = GameComponentTypeCache::HashCodeOf<T>();
    if (!MayHave(query)) return;
    for (std::size_t i = 0; i < Count(); ++i) {
      const IGameComponent* const component = Components()[i].Get();
      if (component && Matches(*component, query, includeInheritance)) visit(*Cast<T>(component));
    }
  }

  // Changes with every change of any component list on this thread. Code that caches results for many lists uses it to
  // see when they are out of date.
  static std::uint32_t ChangesOfThread() { return _changes; }

  void Add(Component toAdd) { Own().push_back(std::move(toAdd)); }
  // Replaces the component with that id, or appends the new one if there is none.
  void Replace(const platform::Guid& toReplace, Component replacement);
  void Remove(const IGameComponent& toRemove);
  // The last component of exactly that type.
  void Remove(const std::type_info& type);

  // Components with equal order keep their sequence.
  void OrderByExecutionOrder();

  template <std::derived_from<IComponentState> T>
  T& GetOrCreateState() {
    for (const std::unique_ptr<IComponentState>& state : _states) {
      const IComponentState& existing = *state;
      if (typeid(existing) == typeid(T)) return static_cast<T&>(*state);
    }
    return static_cast<T&>(*_states.emplace_back(std::make_unique<T>()));
  }

  // Whether any component does something in this phase. Most entities do nothing in most phases, so a spin checks this
  // before it creates a context. The result is cached in content.
  bool ActsIn(ComponentLifecycleType lifecycle, IGameSystemsController& systems) const {
    return (Phases(systems) & MaskOf(lifecycle)) != 0;
  }
  // The same, but only from the cache. True if it is not known yet.
  bool MayActIn(ComponentLifecycleType lifecycle) const { return (KnownPhases() & MaskOf(lifecycle)) != 0; }
  bool ActsBeyondNeighbors(IGameSystemsController& systems) const { return (Phases(systems) & BeyondNeighbors) != 0; }

  // Runs the systems of all components in one phase, including components that are added meanwhile.
  void Execute(ComponentLifecycleType lifecycle, IGameSpinContext& context, IGameSystemsController& systems);

  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

  static void Describe(platform::Description<EntityGameComponentController>& type);

 private:
  using TypeFilter = GameComponentTypeCache::TypeFilter;

  static bool Matches(const IGameComponent& component, int query, bool includeInheritance) {
    const int code = component.CachedHashCode();
    return code == query || (includeInheritance && GameComponentTypeCache::IsTypeAssignableFrom(code, query));
  }

  template <class T>
  static platform::Ptr<const T> Cast(const IGameComponent* component) {
    if constexpr (std::derived_from<T, IGameComponent>) {
      return static_cast<const T*>(component);
    } else {
      return dynamic_cast<const T*>(component);
    }
  }

  const IGameComponent* Find(int query, bool includeInheritance) const {
    return MayHave(query) ? Search(query, includeInheritance) : nullptr;
  }
  const IGameComponent* Search(int query, bool includeInheritance) const;
  // A quick check, because most components that a spin looks for don't exist.
  bool MayHave(int query) const { return (Types() & GameComponentTypeCache::FilterBitOf(query)) != 0; }

  // The phases and types of all components. The first thread that needs them stores them.
  PhaseMask KnownPhases() const { return std::atomic_ref(_phases).load(std::memory_order_relaxed); }
  TypeFilter KnownTypes() const { return std::atomic_ref(_types).load(std::memory_order_relaxed); }
  PhaseMask Phases(IGameSystemsController& systems) const {
    const PhaseMask phases = KnownPhases();
    return phases != UnknownPhases ? phases : FindPhases(systems);
  }
  TypeFilter Types() const {
    const TypeFilter types = KnownTypes();
    return types != UnknownTypes ? types : FindTypes();
  }
  PhaseMask FindPhases(IGameSystemsController& systems) const;
  TypeFilter FindTypes() const;

  // The entity's own list, for changing it.
  ComponentList& Own();
  void RemoveAt(ComponentList::iterator component);

  static constexpr TypeFilter UnknownTypes = ~TypeFilter{0};
  static inline thread_local constinit std::uint32_t _changes = 0;

  const EntityGameComponentController* _content = nullptr;  // until the list is changed
  ComponentList _own;
  ComponentList _removed;  // kept alive, because contexts may still refer to them
  mutable PhaseMask _phases = UnknownPhases;
  mutable TypeFilter _types = UnknownTypes;
  mutable std::vector<std::pair<const EntityGameComponentController*, std::unique_ptr<EntityGameComponentController>>>
      _boosted;
  platform::ScratchList<std::unique_ptr<IComponentState>> _states;
};

}  // namespace engine
