// What the tutorial's board generator asks of the pickers.
#pragma once

#include "platform/core/ref.h"

namespace engine {

class EntityPickEventMetadata;
class IGameContext;
struct EntityPickMetadataEditorProxy;

class IScriptedPickBuilder {
 public:
  virtual ~IScriptedPickBuilder() = default;

  // The picker that content describes, as it would be for this run now.
  virtual platform::Ref<const EntityPickEventMetadata> Build(const EntityPickMetadataEditorProxy& proxy,
                                                             const IGameContext& context) = 0;
};

}  // namespace engine
