/*
 * Hands a booster's component list to the assert tool for checking, and binds the stored member
 * names to fields so that a record read without a component list is refused.
 */
#include "engine/config/entities/booster_metadata.h"

#include "engine/config/entities/entity_rules.h"
#include "platform/core/description.h"

namespace engine {

void EntityBoosterMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                platform::Ptr<const platform::Object> source) const {
  assert.AssertIntegrity(Components->Components(), source, false);
}

// The default is an empty controller, but a record can still set null, and the setup check
// dereferences the list.
void EntityBoosterMetadata::RequireComponents() const { RefuseAbsentList(Components); }

void EntityBoosterMetadata::Describe(platform::Description<EntityBoosterMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.EntityBoosterMetadata", "Varnhold.Core.Data")
      .Member<&EntityBoosterMetadata::Id>("Id")
      .Member<&EntityBoosterMetadata::Rarity>("Rarity")
      .Member<&EntityBoosterMetadata::HeroType>("HeroType")
      .Member<&EntityBoosterMetadata::Components>("Components")
      .CompletedBy<&EntityBoosterMetadata::RequireComponents>();
}

}  // namespace engine
