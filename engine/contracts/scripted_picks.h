// The interface of the pickers for the tutorial's board generator.
#pragma once

#include "platform/core/ref.h"

namespace engine {

class EntityPickEventMetadata;
class IGameContext;
struct EntityPickMetadataEditorProxy;

class IScriptedPickBuilder {
 public:
  virtual ~IScriptedPickBuilder() = default;

  // Creates the picker that content describes, for the current state of the run.
  virtual platform::Ref<const EntityPickEventMetadata> Build(const EntityPickMetadataEditorProxy& proxy,
                                                             const IGameContext& context) = 0;
};

}  // namespace engine
