// Components that say something about an entity to pickers, shops and groups. No system acts on them.
#pragma once

#include "engine/model/entity/component.h"
#include "platform/ordered_map.h"

namespace engine {

// While the entity is on the board it passes for a member of the groups that others look for.
class IdentifierWildCardComponent final : public IGameComponent {
 public:
  platform::OrderedSet<platform::Guid> GroupsBlacklist;
  platform::OrderedSet<platform::Guid> EntitiesBlacklist;

  static void Describe(platform::Description<IdentifierWildCardComponent>& type);
};

}  // namespace engine
