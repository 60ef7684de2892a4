/*
 * Registers the marker components of content under their stored names and checks that they are set
 * up sensibly. Apart from IsDuplicatable, nothing here acts on the components; they carry data
 * that other code queries. The checks report through the assert tool that is passed in, and they
 * look up ids in the content controller of the container.
 */
#include "engine/model/entity/meta_components.h"

#include <fmt/format.h>

#include "engine/contracts/content.h"
#include "engine/model/entity/component_controller.h"
#include "platform/core/description.h"

namespace engine {

bool IsDuplicatable(const IEntityMetadata& entity) {
  // Asks for the components of the entity that isn't upgraded, which is why a marker that comes
  // with the upgrade has no influence.
  return !entity.GetComponents(false).Has<NonDuplicatableComponent>(true);
}

void NonDuplicatableComponent::Describe(platform::Description<NonDuplicatableComponent>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.NonDuplicatableComponent", "Varnhold.Core.Data")
      .Base<IGameComponent>();
}

void ExcludeFromInGameShopComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                         platform::Ptr<const platform::Object> source) const {
  // The cast serves as the test of the kind: a source that isn't in-game entity metadata gives
  // null and is reported.
  assert.IsNotNull(platform::As<const IInGameEntityMetadata>(source),
                   "ExcludeFromInGameShopComponent can only be placed on a symbol or an item", nullptr);
}

void ExcludeFromInGameShopComponent::Describe(platform::Description<ExcludeFromInGameShopComponent>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.ExcludeFromInGameShopComponent", "Varnhold.Core.Data")
      .Base<IGameComponent>();
}

void IdentifierWildCardComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                      platform::Ptr<const platform::Object>) const {
  // Both blacklists hold bare ids, so a mistyped one would simply match nothing during play. Each
  // id is looked up on its own and named in its message, so one pass can point at several bad
  // entries. Empty lists pass.
  const auto& content = container.GetInstance<IGameMetadataController>();
  for (const platform::Guid& id : GroupsBlacklist) {
    assert.IsNotNull(content.GetEntityGroupById(id), fmt::format("can't find group with id {}", id.ToString()),
                     nullptr);
  }
  for (const platform::Guid& id : EntitiesBlacklist) {
    assert.IsNotNull(content.GetAnyEntityById(id), fmt::format("can't find entity with id {}", id.ToString()), nullptr);
  }
}

void IdentifierWildCardComponent::Describe(platform::Description<IdentifierWildCardComponent>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.IdentifierWildCardComponent", "Varnhold.Core.Data")
      .Base<IGameComponent>()
      .Member<&IdentifierWildCardComponent::GroupsBlacklist>("GroupsBlacklist")
      .Member<&IdentifierWildCardComponent::EntitiesBlacklist>("EntitiesBlacklist");
}

void LockedContentComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                 platform::Ptr<const platform::Object> source) const {
  // The component has no rules of its own. The condition is checked by its own integrity test,
  // with the entity as the source.
  assert.AssertIntegrity(LockConditions, source, false);
}

void LockedContentComponent::Describe(platform::Description<LockedContentComponent>& type) {
  type.Named("Varnhold.Core.Data.ECS.Components.MetaComponents.LockedContentComponent", "Varnhold.Core.Data")
      .Base<IGameComponent>()
      .Member<&LockedContentComponent::LockConditions>("LockConditions");
}

// Gives no name, unlike the other components here, because the protected constructor makes this a
// base that is used through derived types.
void SharedPoolLimitedComponent::Describe(platform::Description<SharedPoolLimitedComponent>& type) {
  type.Base<IGameComponent>();
}

}  // namespace engine
