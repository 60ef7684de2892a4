/*
 * Determines which entities belong to a group, as a set through Get or as a single test through
 * Contains, and lets wildcards on the board join. Subclasses supply the bare group through
 * InternalGet, and BaseGroupProvider adds the wildcards, with ShouldAddWildCard as the rule for
 * both ways. Providers with a fixed group leave a pointer to it in _constant, after which Contains
 * no longer needs InternalGet. FlatEntityGroupOfGroups merges other providers and answers Contains
 * by asking them one after the other.
 */
#include "engine/logic/nodes/values/groups.h"

#include "engine/foundations/debug.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/entity/meta_components.h"
#include "platform/core/description.h"

namespace engine {

using platform::Guid;
using platform::Ptr;
using platform::Ref;

namespace {

std::span<const Ref<IEntityDecorator>> WildcardsOnBoard(const IGameContext& context) {
  const Ptr<IGameSpinContext> spin = context.AsSpinContext();
  // Without a spin or a board there are no wildcards. The loops over this result then don't run,
  // which is why ShouldAddWildCard can use the spin context without testing it.
  if (!spin || !spin->Board()) return {};
  return spin->Board()->GetAllIdentityWildCards();
}

[[gnu::cold]] bool ShouldAddWildCard(const IGameContext& context, const Guid& groupId,
                                     const IEntityDecorator& wildcard) {
  // Wildcards count as group members only for symbols, not for relics.
  const Ptr<IEntityDecorator> asker = context.AsSpinContext()->Source();
  if (!asker || platform::Is<Relic>(asker->WrappedEntity())) return false;

  const auto exceptions = wildcard.Components().Get<IdentifierWildCardComponent>(true);
  if (!exceptions) {
    context.Container().GetInstance<IDebug>().Log("entity doesn't contain IdentifierWildCardComponent",
                                                  DebugMessageType::Error);
    return false;
  }
  // Either blacklist is enough to refuse. The first is about the type of the entity that asks, not
  // that of the wildcard, so the same wildcard may join a group for one symbol and not for
  // another.
  return !exceptions->EntitiesBlacklist.Contains(asker->TypeId()) && !exceptions->GroupsBlacklist.Contains(groupId);
}

}  // namespace

Ref<const EntityGroup> BaseGroupProvider::Get(const IGameContext& context) const {
  Ref<const EntityGroup> group = InternalGet(context);
  if (IgnoreWildcardSymbols || !group) return group;
  for (const Ref<IEntityDecorator>& wildcard : WildcardsOnBoard(context)) {
    // The membership test also skips a second wildcard of the same type: with members A and B and
    // two wildcards W, the first makes the group A, B, W, and the second changes nothing.
    if (group->Contains(wildcard->TypeId()) || !ShouldAddWildCard(context, group->Id, *wildcard)) continue;
    // The group may be the shared constant, so it is never changed in place. A new one takes its
    // place and keeps the id, because the blacklist test for the next wildcard needs it.
    platform::OrderedSet<Guid> members = group->GetAllEntityIds();
    members.Add(wildcard->TypeId());
    group = platform::Make<EntityGroup>(group->Id, std::move(members));
  }
  return group;
}

bool BaseGroupProvider::Contains(const IGameContext& context, const Guid& entityId) const {
  // Null until a provider with a fixed group has run InternalGet for the first time, and always
  // null for computed groups. Wildcards are looked at only if the entity is not a regular member.
  if (const EntityGroup* const constant = _constant.load(std::memory_order_relaxed)) {
    return constant->Contains(entityId) || JoinsAsWildcard(context, constant->Id, entityId);
  }
  const Ref<const EntityGroup> computed = InternalGet(context);
  return computed->Contains(entityId) || JoinsAsWildcard(context, computed->Id, entityId);
}

bool BaseGroupProvider::JoinsAsWildcard(const IGameContext& context, const Guid& groupId, const Guid& entityId) const {
  if (IgnoreWildcardSymbols) return false;
  for (const Ref<IEntityDecorator>& wildcard : WildcardsOnBoard(context)) {
    // Goes on searching after a refusal, because the blacklists belong to the single wildcard, and
    // another one of the same type may be accepted.
    if (wildcard->TypeId() == entityId && ShouldAddWildCard(context, groupId, *wildcard)) return true;
  }
  return false;
}

void BaseGroupProvider::Describe(platform::Description<BaseGroupProvider>& type) {
  // The concrete types take this switch over through Base<BaseGroupProvider>(), so a new one has
  // to call that too.
  type.Member<&BaseGroupProvider::IgnoreWildcardSymbols>("IgnoreWildcardSymbols");
}

Ref<const EntityGroup> ConstantEntityGroupProvider::InternalGet(const IGameContext& context) const {
  const EntityGroup* group = _constant.load(std::memory_order_relaxed);
  if (!group) {
    // Threads that get here at the same time each do the lookup and store what they found, without
    // a lock. Only a raw pointer is kept, so the group has to stay alive in the metadata for as
    // long as this provider is used.
    group = context.Container().GetInstance<IGameMetadataController>().GetEntityGroupById(GroupId).Get();
    _constant.store(group, std::memory_order_relaxed);
  }
  return {nullptr, group};
}

void ConstantEntityGroupProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                      Ptr<const Object> source) const {
  const auto group = container.GetInstance<IGameMetadataController>().GetEntityGroupById(GroupId);
  assert.IsNotNull(group, "Entity group not found " + GroupId.ToString(), source);
  assert.AssertIntegrity(group, source, false);
}

void ConstantEntityGroupProvider::Describe(platform::Description<ConstantEntityGroupProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.EntityGroups.ConstantEntityGroupProvider",
             "Varnhold.GameLogic")
      .Base<BaseGroupProvider>()
      .Member<&ConstantEntityGroupProvider::GroupId>("GroupId");
}

InlineEntityGroupProvider::InlineEntityGroupProvider(const std::vector<Guid>& entityIds) {
  platform::OrderedSet<Guid> members;
  // An id that is listed twice becomes one member.
  for (const Guid& id : entityIds) members.Add(id);
  _entityGroup = platform::Make<EntityGroup>(Guid(), std::move(members));
}

Ref<const EntityGroup> InlineEntityGroupProvider::InternalGet(const IGameContext&) const {
  // Stored only once, because each write makes the other threads wait, which read it all the time.
  if (!_constant.load(std::memory_order_relaxed)) _constant.store(_entityGroup.Get(), std::memory_order_relaxed);
  return {nullptr, _entityGroup.Get()};
}

void InlineEntityGroupProvider::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                    Ptr<const Object> source) const {
  assert.IsNotNull(_entityGroup, "Entity group is null", source);
  assert.AssertIntegrity(_entityGroup, source, false);
}

void InlineEntityGroupProvider::Describe(platform::Description<InlineEntityGroupProvider>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.EntityGroups.InlineEntityGroupProvider",
             "Varnhold.GameLogic")
      .Base<BaseGroupProvider>()
      .Member<&InlineEntityGroupProvider::_entityGroup>("_entityGroup");
}

Ref<const EntityGroup> FlatEntityGroupOfGroups::InternalGet(const IGameContext& context) const {
  platform::OrderedSet<Guid> members;
  for (const auto& part : EntityGroups) {
    // Calls Get and not InternalGet, so each part has already added wildcards by its own switch
    // and its own group id. Parts with A, B and B, C merge into A, B, C.
    const Ref<const EntityGroup> group = part->Get(context);
    for (const Guid& id : group->GetAllEntityIds()) members.Add(id);
  }
  return platform::Make<EntityGroup>(Guid(), std::move(members));
}

bool FlatEntityGroupOfGroups::Contains(const IGameContext& context, const Guid& entityId) const {
  // Avoids building the merged set and stops at the first part that contains the entity. The id
  // passed for the wildcard test has to be the one that InternalGet gives to the merged group, or
  // else Get and Contains could disagree.
  return std::ranges::any_of(EntityGroups, [&](const auto& part) { return part->Contains(context, entityId); }) ||
         JoinsAsWildcard(context, Guid(), entityId);
}

void FlatEntityGroupOfGroups::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                  Ptr<const Object> source) const {
  assert.IsNotNullOrEmpty(EntityGroups, "EntityGroups is null or empty", nullptr);
  assert.AssertIntegrity(EntityGroups, source, false);
}

void FlatEntityGroupOfGroups::Describe(platform::Description<FlatEntityGroupOfGroups>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.ValueProviders.EntityGroups.FlatEntityGroupOfGroups", "Varnhold.GameLogic")
      .Base<BaseGroupProvider>()
      .Member<&FlatEntityGroupOfGroups::EntityGroups>("EntityGroups");
}

}  // namespace engine
