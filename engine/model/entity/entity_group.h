// A named set of symbols and relics, by the ids of their records. Content uses groups for pools, filters and targets.
#pragma once

#include "engine/contracts/context.h"
#include "engine/foundations/identifiable.h"
#include "platform/described.h"
#include "platform/ordered_map.h"

namespace engine {

class EntityGroup final : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  EntityGroup() = default;
  explicit EntityGroup(const platform::Guid& groupId, platform::OrderedSet<platform::Guid> memberIds = {})
      : _memberIds(std::move(memberIds)) {
    Id = groupId;
  }

  bool Contains(const platform::Guid& id) const { return _memberIds.Contains(id); }
  const platform::OrderedSet<platform::Guid>& GetAllEntityIds() const { return _memberIds; }

  // The members must be known, and all of them open to one hero.
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<EntityGroup>& type);

 private:
  platform::OrderedSet<platform::Guid> _memberIds;
};

// A group that content computes. Groups of content live as long as content does, so they are answered as references
// without an owner, which cost nothing to pass on: `Ref<const EntityGroup>(nullptr, &group)`.
using IEntityGroupProvider = IValueProvider<platform::Ref<const EntityGroup>>;

}  // namespace engine
