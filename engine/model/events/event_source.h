// The cause of an event. The client uses it to connect each effect with the activation that caused it.
#pragma once

#include <variant>

#include "engine/model/entity/instance_id.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/guid.h"

namespace engine {

class IGameSpinContext;

struct UnknownEventSourceContext {};

// A source that is one activation of a component.
struct EntityEventSourceContext {
  platform::Guid CorrelatedComponentActivationEventId;  // the EventId of its ComponentActivatedEvent
  InstanceId SourceInstanceId;
  platform::Guid SourceComponentId;
};

struct ModifierEventSourceContext {
  platform::Guid ModifierId;
  SourceType ModiferSourceType = SourceType::Unknown;
};

using EventSourceContext =
    std::variant<UnknownEventSourceContext, EntityEventSourceContext, ModifierEventSourceContext>;

// Returns the component that is active in the context, or an unknown source if there is none or no source entity.
EventSourceContext CreateEventSourceContext(const IGameSpinContext& context);

}  // namespace engine
