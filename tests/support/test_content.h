// Content made in a test: symbols and relics with just the components that it needs.
//
//   TestContent content;
//   const TestSymbol& lantern = *content.Add(Make<TestSymbol>("Lantern", Components<NonDuplicatableComponent>()));
#pragma once

#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/ordered_map.h"
#include "tests/support/empty_content.h"

namespace engine {

// A list of one new component of each type.
template <class... T>
EntityGameComponentController::ComponentList Components() {
  // The braces keep the order of the type arguments, so Components<A, B>() lists A before B.
  return {platform::Make<T>()...};
}

// Base decides which metadata interface is filled in and Kind what Type() reports, so one template
// serves for both symbols and relics.
template <class Base, EntityType Kind>
class TestEntityMetadata final : public Base {
 public:
  using ComponentList = EntityGameComponentController::ComponentList;

  explicit TestEntityMetadata(std::string name, ComponentList components = {}, ComponentList upgradedComponents = {})
      : _components(std::move(components)), _upgradedComponents(std::move(upgradedComponents)) {
    // A fresh id for each object lets entities of the same name stand side by side in TestContent,
    // which looks them up by id.
    this->Id = platform::Guid::New();
    this->Name = std::move(name);
  }

  EntityType Type() const override { return Kind; }
  const EntityGameComponentController& GetComponents(bool isUpgraded) const override {
    // There is no fallback to the normal list: an entity made with only one list has no components
    // once upgraded.
    return isUpgraded ? _upgradedComponents : _components;
  }
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

 private:
  EntityGameComponentController _components;
  EntityGameComponentController _upgradedComponents;
};
using TestSymbol = TestEntityMetadata<IInGameEntityMetadata, EntityType::Symbol>;
using TestRelic = TestEntityMetadata<IEntityMetadata, EntityType::Relic>;

// Keeps what a test adds in maps by id and answers the lookups overridden here from them; the rest
// comes from EmptyContent.
class TestContent final : public EmptyContent {
 public:
  template <class T>
  platform::Ref<T> Add(platform::Ref<T> entity) {
    // The key is the id at this moment, so set a custom Id before adding. Returning the same T
    // lets the caller keep the concrete type.
    _entities.Set(entity->Id, entity);
    return entity;
  }
  void AddGroup(platform::Ref<EntityGroup> group) { _groups.Set(group->Id, group); }
  // A booster is stored as bare components without metadata, so the returned id is what a test
  // needs to refer to it.
  platform::Guid AddBooster(EntityGameComponentController::ComponentList components) {
    const platform::Guid id = platform::Guid::New();
    _boosters.Set(id, platform::Make<EntityGameComponentController>(std::move(components)));
    return id;
  }

  platform::Ptr<const IEntityMetadata> GetAnyEntityById(const platform::Guid& id) const override {
    return Find(_entities, id);
  }
  platform::Ptr<const EntityGameComponentController> GetBoosterComponents(const platform::Guid& id) const override {
    return Find(_boosters, id);
  }
  platform::Ptr<const EntityGroup> GetEntityGroupById(const platform::Guid& id) const override {
    return Find(_groups, id);
  }

 private:
  template <class T>
  static platform::Ptr<const T> Find(const platform::OrderedMap<platform::Guid, platform::Ref<T>>& records,
                                     const platform::Guid& id) {
    // An unknown id gives null instead of failing.
    const platform::Ref<T>* const found = records.Find(id);
    return found ? platform::Ptr<const T>(*found) : nullptr;
  }

  // Symbols and relics share this map, so GetAnyEntityById finds either kind.
  platform::OrderedMap<platform::Guid, platform::Ref<IEntityMetadata>> _entities;
  platform::OrderedMap<platform::Guid, platform::Ref<EntityGameComponentController>> _boosters;
  platform::OrderedMap<platform::Guid, platform::Ref<EntityGroup>> _groups;
};

}  // namespace engine
