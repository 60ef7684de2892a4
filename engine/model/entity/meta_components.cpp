#include "engine/model/entity/meta_components.h"

#include "platform/description.h"

namespace engine {

void IdentifierWildCardComponent::Describe(platform::Description<IdentifierWildCardComponent>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.IdentifierWildCardComponent", "Varnhold.Core.Data")
      .Base<IGameComponent>()
      .Member<&IdentifierWildCardComponent::GroupsBlacklist>("GroupsBlacklist")
      .Member<&IdentifierWildCardComponent::EntitiesBlacklist>("EntitiesBlacklist");
}

}  // namespace engine
