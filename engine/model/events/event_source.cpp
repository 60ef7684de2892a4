/*
 * Builds the source of an event from the component that is acting in a spin, or an unknown source
 * if there is none.
 */
#include "engine/model/events/event_source.h"

#include "engine/contracts/context.h"
#include "engine/model/board/entity_decorator.h"

namespace engine {

EventSourceContext CreateEventSourceContext(const IGameSpinContext& context) {
  // Both are needed, because the entity source below dereferences them.
  if (!context.ActiveComponent() || !context.Source()) return UnknownEventSourceContext();
  return EntityEventSourceContext{context.ActiveComponentEventId(), context.Source()->WrappedEntity().InstanceId,
                                  context.ActiveComponent()->Id};
}

}  // namespace engine
