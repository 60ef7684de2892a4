// The ordered component list of an entity or a booster.
//
// Content owns constant controllers, which are only read. The controller of an entity in play begins with content's
// list and copies it only when something is added or removed; it also keeps what the entity's components remember
// during the spin, one state object for each state type.
#pragma once

#include <concepts>
#include <memory>
#include <optional>
#include <vector>

#include "engine/model/entity/component.h"
#include "engine/model/entity/component_type_cache.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {

class IEntityDecorator;
class IGameSpinContext;
class IGameSystemsController;

// What a component remembers for its entity while a spin lasts.
class IComponentState {
 public:
  virtual ~IComponentState() = default;
};

class EntityGameComponentController final : public platform::Object, public IGameIntegrityTestable {
 public:
  using Component = platform::Ref<const IGameComponent>;
  using ComponentList = std::vector<Component>;

  EntityGameComponentController() = default;
  explicit EntityGameComponentController(ComponentList components) : _own(std::move(components)) {}
  // Begins with the list of a controller that outlives this one.
  explicit EntityGameComponentController(const EntityGameComponentController& content, std::nullptr_t)
      : _borrowed(&content.Components()) {}

  // The one controller without components, for what content does not know.
  static const EntityGameComponentController& Empty();

  const ComponentList& Components() const { return _borrowed ? *_borrowed : _own; }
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

  // Every match in list order; reaches components that are appended on the way.
  template <class T, std::invocable<const T&> Visit>
  void ForEach(bool includeInheritance, Visit&& visit) const {
    const int query = GameComponentTypeCache::HashCodeOf<T>();
    for (std::size_t i = 0; i < Count(); ++i) {
      const IGameComponent* const component = Components()[i].Get();
      if (component && Matches(*component, query, includeInheritance)) visit(*Cast<T>(component));
    }
  }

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

  // Runs every component's system in one phase, also for components that are added on the way.
  void Execute(ComponentLifecycleType lifecycle, IGameSpinContext& context);

  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

  static void Describe(platform::Description<EntityGameComponentController>& type);

 private:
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

  const IGameComponent* Find(int query, bool includeInheritance) const;
  ComponentList& Own();

  const ComponentList* _borrowed = nullptr;
  ComponentList _own;
  std::vector<std::unique_ptr<IComponentState>> _states;
};

}  // namespace engine
