// Components that describe an entity to pickers, shops and groups. They have no systems.
#pragma once

#include "engine/contracts/lockers.h"
#include "engine/model/entity/component.h"
#include "platform/core/ordered_map.h"

namespace engine {

class NonDuplicatableComponent final : public IGameComponent {
 public:
  static void Describe(platform::Description<NonDuplicatableComponent>& type);
};

// False if the entity has a NonDuplicatableComponent. One that only its upgrade has doesn't count.
bool IsDuplicatable(const IEntityMetadata& entity);

class ExcludeFromInGameShopComponent final : public IGameComponent {
 public:
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<ExcludeFromInGameShopComponent>& type);
};

// While the entity is on the board, it counts as a member of the groups for which other items look.
class IdentifierWildCardComponent final : public IGameComponent {
 public:
  platform::OrderedSet<platform::Guid> GroupsBlacklist;    // groups in which it never counts
  platform::OrderedSet<platform::Guid> EntitiesBlacklist;  // symbols for which it counts in no group

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<IdentifierWildCardComponent>& type);
};

// The player can get the entity only after the condition is met.
class LockedContentComponent final : public IGameComponent {
 public:
  platform::Ref<const IContentLocker> LockConditions;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<LockedContentComponent>& type);
};

// Only a limited number of entities with such a component is offered in a run.
class SharedPoolLimitedComponent : public IGameComponent {
 public:
  static void Describe(platform::Description<SharedPoolLimitedComponent>& type);

 protected:
  SharedPoolLimitedComponent() = default;
};

}  // namespace engine
