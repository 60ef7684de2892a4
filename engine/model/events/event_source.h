// What caused an event. The client ties every effect to the activation that it came from.
#pragma once

#include <variant>

#include "engine/model/entity/instance_id.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/core/guid.h"

namespace engine {

class IGameSpinContext;

struct UnknownEventSourceContext {};

// One activation of one component.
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

// The component that is active in the context; unknown where there is none, or no source entity.
EventSourceContext CreateEventSourceContext(const IGameSpinContext& context);

}  // namespace engine
