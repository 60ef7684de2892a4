/*
 * Lifts the adjacency requirement from watched entities by setting a flag on their decorators, if
 * wanted just for those next to the holder.
 */
#include "engine/logic/systems/flags/remove_adjacency_requirement.h"

#include "engine/contracts/content.h"
#include "engine/logic/systems/base/adjacency.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void RemoveAdjacencyRequirementSystem::PerformLogicOn(IGameSpinContext& context, IEntityDecorator& entity,
                                                      const RemoveAdjacencyRequirementComponent& component) {
  // The context's source is the holder, and entity is the one to be changed. An early return
  // leaves the flag alone, so it doesn't undo what another holder has set.
  if (component.AdjacencyRequiredForChange && !context.Source()->IsAdjacentTo(entity)) return;
  entity.AdjacencyRequirementRemoved = true;
}

void RemoveAdjacencyRequirementComponent::AssertMetadataInternal(IAssertTool& assert, Ptr<const IEntityMetadata> entity,
                                                                 Ptr<const Object>) const {
  assert.HasComponent<BaseAdjacencyOptionalComponent>(entity, nullptr);
  // Reads as "if the flag is set, the entity must be a symbol". With false, any type passes; with
  // true, a relic or null metadata fails.
  assert.IsTrue(!AdjacencyRequiredForChange || (entity && entity->Type() == EntityType::Symbol),
                "AdjacencyRequiredForChange can only be true for symbols", nullptr);
}

void RemoveAdjacencyRequirementComponent::Describe(platform::Description<RemoveAdjacencyRequirementComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Flags.RemoveAdjacencyRequirementComponent", "Varnhold.GameLogic")
      .Base<BaseOnAnyCreatedEntityComponent>()
      .Member<&RemoveAdjacencyRequirementComponent::AdjacencyRequiredForChange>("AdjacencyRequiredForChange");
}

}  // namespace engine
