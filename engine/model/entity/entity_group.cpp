/*
 * Fills and checks groups of entity ids. The id set is the source of truth and the bit filter is
 * derived from it, so the filter must be filled once the ids are in place: the constructor does so
 * for groups built in code, and Describe names the same step as the completion of a described
 * group. The validity check sorts the members by hero to find groups that mix them.
 */
#include "engine/model/entity/entity_group.h"

#include <fmt/format.h>

#include "engine/contracts/content.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/description.h"

namespace engine {

namespace {

// Returns for example "Knight: Squire,Lancer", with one line for each hero who has symbols of their own in the group.
std::vector<std::string> DescribeHeroes(const platform::OrderedSet<platform::Guid>& ids,
                                        const IGameMetadataController& content) {
  platform::OrderedMap<HeroType, std::string> namesOfHero;
  for (const platform::Guid& id : ids) {
    const auto entity = platform::As<const IInGameEntityMetadata>(content.GetAnyEntityById(id));
    if (!entity || !entity->HeroPoolType) continue;
    // Ids that give no in-game metadata and entities without a hero pool were skipped above, so
    // generic members never add a line.
    std::string& names = namesOfHero[*entity->HeroPoolType];
    names += (names.empty() ? "" : ",") + entity->Name;
  }
  std::vector<std::string> lines;
  for (const auto& [hero, names] : namesOfHero) lines.push_back(fmt::format("{}: {}", platform::ToString(hero), names));
  return lines;
}

}  // namespace

void EntityGroup::FillFilter() {
  // Ids can share a bit, because just the low eight bits of Low() choose it: 0x105 and 0x205 both
  // set bit 5. Contains therefore still asks the set when the bit is on, but a clear bit must
  // prove absence, so no member may be left out here.
  for (const platform::Guid& id : _memberIds) _filter.set(FilterBitOf(id));
}

void EntityGroup::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                      platform::Ptr<const platform::Object> source) const {
  assert.IsNotNullOrEmpty(_memberIds, "Member IDs null or empty", source);
  for (const platform::Guid& id : _memberIds) assert.ValidateEntityId(id, "Invalid entity ID in group", source);

  const std::vector<std::string> heroes = DescribeHeroes(_memberIds, container.GetInstance<IGameMetadataController>());
  const std::string lines = fmt::format("{}", fmt::join(heroes, "\n"));
  // Squire and Lancer of the Knight make one line and pass. One more member from CrimeWorld makes
  // two lines and fails.
  assert.IsTrue(heroes.size() < 2, "the group contains Entities that belong to multiple heroes\n" + lines, nullptr);
  const auto entity = platform::As<const IInGameEntityMetadata>(source);
  if (entity && !entity->HeroPoolType) {
    // For a source without a hero pool even one hero is too many: a group of Squire alone passes
    // the check above and fails this one.
    assert.IsTrue(heroes.empty(), "entity is generic but contains hero specific entities\n" + lines, nullptr);
  }
}

void EntityGroup::Describe(platform::Description<EntityGroup>& type) {
  type.Named("Varnhold.Core.Data.ECS.EntityGroup", "Varnhold.Core.Data")
      .Member<&EntityGroup::Id>("Id")
      .Member<&EntityGroup::_memberIds>("MemberIds")
      .CompletedBy<&EntityGroup::FillFilter>();
}

}  // namespace engine
