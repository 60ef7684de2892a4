// Groups of entities: defined in content, written in place, or joined from several groups.
//
// When a symbol asks for a group during a spin, the wildcard symbols on the board count as members too, unless they
// exclude that group or that symbol.
#pragma once

#include <atomic>
#include <vector>

#include "engine/model/entity/entity_group.h"

namespace engine {

class BaseGroupProvider : public IEntityGroupProvider {
 public:
  bool IgnoreWildcardSymbols = false;

  platform::Ref<const EntityGroup> Get(const IGameContext& context) const final;
  bool Contains(const IGameContext& context, const platform::Guid& entityId) const override;
  platform::Ref<const EntityGroup> GetIgnoringWildcards(const IGameContext& context) const final {
    return InternalGet(context);
  }

  platform::Ptr<const EntityGroup> Constant() const final { return _constant.load(std::memory_order_relaxed); }

  static void Describe(platform::Description<BaseGroupProvider>& type);

 protected:
  virtual platform::Ref<const EntityGroup> InternalGet(const IGameContext& context) const = 0;
  bool JoinsAsWildcard(const IGameContext& context, const platform::Guid& groupId,
                       const platform::Guid& entityId) const;

  // Set by the first thread that asks. It is cached because items check every entity that they meet.
  mutable std::atomic<const EntityGroup*> _constant = nullptr;
};

class ConstantEntityGroupProvider final : public BaseGroupProvider {
 public:
  explicit ConstantEntityGroupProvider(const platform::Guid& groupId = {}) : GroupId(groupId) {}

  platform::Guid GroupId;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<ConstantEntityGroupProvider>& type);

 private:
  platform::Ref<const EntityGroup> InternalGet(const IGameContext& context) const override;
};

class InlineEntityGroupProvider final : public BaseGroupProvider {
 public:
  InlineEntityGroupProvider() = default;
  explicit InlineEntityGroupProvider(const std::vector<platform::Guid>& entityIds);

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<InlineEntityGroupProvider>& type);

 private:
  platform::Ref<const EntityGroup> InternalGet(const IGameContext& context) const override;

  platform::Ref<const EntityGroup> _entityGroup;
};

// The joined group has no id. So a wildcard counts as a member even if it excludes one of the joined groups.
class FlatEntityGroupOfGroups final : public BaseGroupProvider {
 public:
  std::vector<platform::Ref<const IEntityGroupProvider>> EntityGroups;

  bool Contains(const IGameContext& context, const platform::Guid& entityId) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<FlatEntityGroupOfGroups>& type);

 private:
  platform::Ref<const EntityGroup> InternalGet(const IGameContext& context) const override;
};

}  // namespace engine
