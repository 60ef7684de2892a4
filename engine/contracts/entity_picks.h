// The interface through which rewards open a picker in a run.
#pragma once

#include "platform/core/ref.h"

namespace engine {

class EntityPickEventMetadata;
class IGameContext;
struct EntityPickInputState;

class IEntityPickInputStateFactory {
 public:
  virtual ~IEntityPickInputStateFactory() = default;

  // Draws the options. The caller must queue the state.
  virtual platform::Ref<EntityPickInputState> Create(const IGameContext& context,
                                                     platform::Ref<const EntityPickEventMetadata> metadata) const = 0;
};

}  // namespace engine
