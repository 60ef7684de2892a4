// The ordered component list of an entity or a booster.
//
// Content owns constant controllers, which are only read. The controller of an entity in play begins with content's
// list and copies it only when something is added or removed; it also keeps what the entity's components remember
// during the spin, one state object for each state type.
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

// What a component remembers for its entity while a spin lasts.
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
  // For an entity in play. It begins with the list of content's controller, which outlives it, and with what is known
  // of that.
  explicit EntityGameComponentController(platform::Ptr<const EntityGameComponentController> content)
      : _content(content && content->_content ? content->_content : content.Get()) {
    if (!_content) return;
    _phases = _content->KnownPhases();
    _types = _content->KnownTypes();
  }

  // The one controller without components, for what content does not know.
  static const EntityGameComponentController& Empty();

  // These components and then the other's, as a boosted symbol has them. Content keeps each such list: runs by the
  // hundred use it at the same time.
  const EntityGameComponentController& FollowedBy(const EntityGameComponentController& booster) const;

  const ComponentList& Components() const { return _content ? _content->_own : _own; }
  std::size_t Count() const { return Components().size(); }
  auto begin() const { return Components().begin(); }
  auto end() const { return Components().end(); }

  // The first component of type T; with inheritance also one of a derived type, or one that implements T.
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

  // False where one of these types is missing for certain.
  bool MayHaveAll(GameComponentTypeCache::TypeFilter types) const { return (KnownTypes() & types) == types; }

  // Every match in list order; reaches components that are appended on the way.
  template <class T, std::invocable<const T&> Visit>
  void ForEach(bool includeInheritance, Visit&& visit) const {
    const int query = GameComponentTypeCache::HashCodeOf<T>();
    if (!MayHave(query)) return;
    for (std::size_t i = 0; i < Count(); ++i) {
      const IGameComponent* const component = Components()[i].Get();
      if (component && Matches(*component, query, includeInheritance)) visit(*Cast<T>(component));
    }
  }

  // Grows with every change of any list below, so that what follows from many lists can be kept until one changes.
  static std::uint32_t ChangesOfThread() { return _changes; }

  void Add(Component toAdd) { Own().push_back(std::move(toAdd)); }
  // Takes the place of the component with that id, or the end of the list when there is none.
  void Replace(const platform::Guid& toReplace, Component replacement);
  void Remove(const IGameComponent& toRemove);
  // The last component of exactly that type.
  void Remove(const std::type_info& type);

  // Stable: equal orders keep their places.
  void OrderByExecutionOrder();

  template <std::derived_from<IComponentState> T>
  T& GetOrCreateState() {
    for (const std::unique_ptr<IComponentState>& state : _states) {
      const IComponentState& existing = *state;
      if (typeid(existing) == typeid(T)) return static_cast<T&>(*state);
    }
    return static_cast<T&>(*_states.emplace_back(std::make_unique<T>()));
  }

  // Whether any component does something in a phase. Most entities are idle in most phases, so a spin asks this before
  // it makes a context for them. Content remembers the answer.
  bool ActsIn(ComponentLifecycleType lifecycle, IGameSystemsController& systems) const {
    return (Phases(systems) & MaskOf(lifecycle)) != 0;
  }
  // The same without finding it out: true where nobody has asked yet.
  bool MayActIn(ComponentLifecycleType lifecycle) const { return (KnownPhases() & MaskOf(lifecycle)) != 0; }
  bool ActsBeyondNeighbors(IGameSystemsController& systems) const { return (Phases(systems) & BeyondNeighbors) != 0; }

  // Runs every component's system in one phase, also for components that are added on the way.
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
  // Nearly everything that a spin looks for is not there.
  bool MayHave(int query) const { return (Types() & GameComponentTypeCache::FilterBitOf(query)) != 0; }

  // What the components have between them, found by whichever thread asks first.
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

  // For a change.
  ComponentList& Own();
  void RemoveAt(ComponentList::iterator component);

  static constexpr TypeFilter UnknownTypes = ~TypeFilter{0};
  static inline thread_local constinit std::uint32_t _changes = 0;

  const EntityGameComponentController* _content = nullptr;  // until the list is changed
  ComponentList _own;
  ComponentList _removed;  // contexts may still name them
  mutable PhaseMask _phases = UnknownPhases;
  mutable TypeFilter _types = UnknownTypes;
  mutable std::vector<std::pair<const EntityGameComponentController*, std::unique_ptr<EntityGameComponentController>>>
      _boosted;
  platform::ScratchList<std::unique_ptr<IComponentState>> _states;
};

}  // namespace engine
