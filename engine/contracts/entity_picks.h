// How a reward opens a picker in a run.
#pragma once

#include "platform/core/ref.h"

namespace engine {

class EntityPickEventMetadata;
class IGameContext;
struct EntityPickInputState;

class IEntityPickInputStateFactory {
 public:
  virtual ~IEntityPickInputStateFactory() = default;

  // Draws the options; the caller queues the state.
  virtual platform::Ref<EntityPickInputState> Create(const IGameContext& context,
                                                     platform::Ref<const EntityPickEventMetadata> metadata) const = 0;
};

}  // namespace engine
