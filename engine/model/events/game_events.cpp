/*
 * Builds the events that need the full entity and component types, which the header only declares.
 */
#include "engine/model/events/game_events.h"

#include "engine/model/entity/component.h"
#include "engine/model/entity/entity.h"
#include "engine/model/entity/entity_dto.h"

namespace engine {

ComponentActivatedEvent::ComponentActivatedEvent(const EntityEventSourceContext& entitySource,
                                                 const IGameComponent& component, TargetList targets)
    : BaseMultipleTargetsEvent(entitySource, std::move(targets)),
      Component(typeid(component)),
      ComponentId(component.Id) {
  // Replaces the new id from IGameEvent, so that the activation has the id by which its effects
  // refer to it.
  EventId = entitySource.CorrelatedComponentActivationEventId;
}

// The event keeps a DTO made from the entity, not the entity itself.
EntityCreatedEvent::EntityCreatedEvent(EventSourceContext source, const BaseEntity& createdItem,
                                       std::optional<SimpleVector2Int> positionOnBoard)
    : IGameEvent(source), CreatedItem(InGameEntityDTO::Create(createdItem)), PositionOnBoard(positionOnBoard) {}

}  // namespace engine
