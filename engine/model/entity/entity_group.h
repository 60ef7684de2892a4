// A named set of symbols and relics, given by their ids. Content uses groups for pools, filters and targets.
#pragma once

#include <bitset>

#include "engine/contracts/context.h"
#include "engine/foundations/identifiable.h"
#include "platform/core/described.h"
#include "platform/core/ordered_map.h"

namespace engine {

class EntityGroup final : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  EntityGroup() = default;
  explicit EntityGroup(const platform::Guid& groupId, platform::OrderedSet<platform::Guid> memberIds = {})
      : _memberIds(std::move(memberIds)) {
    Id = groupId;
    FillFilter();
  }

  bool Contains(const platform::Guid& id) const { return _filter[FilterBitOf(id)] && _memberIds.Contains(id); }
  const platform::OrderedSet<platform::Guid>& GetAllEntityIds() const { return _memberIds; }

  // All members must exist in content, and there must be a hero who can get all of them.
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<EntityGroup>& type);

 private:
  static std::uint8_t FilterBitOf(const platform::Guid& id) { return static_cast<std::uint8_t>(id.Low()); }
  void FillFilter();

  platform::OrderedSet<platform::Guid> _memberIds;
  // A quick check, because items look up every entity that they meet, and most are not members. One bit rules most of
  // them out.
  std::bitset<256> _filter;
};

// Returns a group that content computes. Groups in content live as long as content does, so they are returned as
// references without an owner, which are cheap to copy: `Ref<const EntityGroup>(nullptr, &group)`.
//
// During a spin, wildcard symbols on the board may count as members.
class IEntityGroupProvider : public IValueProvider<platform::Ref<const EntityGroup>> {
 public:
  // The same as Get(context)->Contains(entityId), but it doesn't create the group, because items call it for every
  // entity that they meet.
  virtual bool Contains(const IGameContext& context, const platform::Guid& entityId) const {
    return Get(context)->Contains(entityId);
  }
  // For code that draws from the group or destroys its members, because this must not include wildcards.
  virtual platform::Ref<const EntityGroup> GetIgnoringWildcards(const IGameContext& context) const {
    return Get(context);
  }
  // The group without wildcards. Absent where it depends on the context, or has never been asked for.
  virtual platform::Ptr<const EntityGroup> Constant() const { return nullptr; }
};

}  // namespace engine
