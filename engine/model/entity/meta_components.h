// Components that say something about an entity to pickers, shops and groups. No system acts on them.
#pragma once

#include "engine/contracts/lockers.h"
#include "engine/model/entity/component.h"
#include "platform/core/ordered_map.h"

namespace engine {

class NonDuplicatableComponent final : public IGameComponent {
 public:
  static void Describe(platform::Description<NonDuplicatableComponent>& type);
};

// A mark that only comes with an upgrade doesn't count.
bool IsDuplicatable(const IEntityMetadata& entity);

class ExcludeFromInGameShopComponent final : public IGameComponent {
 public:
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<ExcludeFromInGameShopComponent>& type);
};

// While the entity is on the board it passes for a member of the groups that others look for.
class IdentifierWildCardComponent final : public IGameComponent {
 public:
  platform::OrderedSet<platform::Guid> GroupsBlacklist;    // that it never joins
  platform::OrderedSet<platform::Guid> EntitiesBlacklist;  // for which it joins no group

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<IdentifierWildCardComponent>& type);
};

// The player doesn't get the entity before the condition is met.
class LockedContentComponent final : public IGameComponent {
 public:
  platform::Ref<const IContentLocker> LockConditions;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<LockedContentComponent>& type);
};

// Entities with such a component leave the pickers once a run has taken its share of them.
class SharedPoolLimitedComponent : public IGameComponent {
 public:
  static void Describe(platform::Description<SharedPoolLimitedComponent>& type);

 protected:
  SharedPoolLimitedComponent() = default;
};

}  // namespace engine
