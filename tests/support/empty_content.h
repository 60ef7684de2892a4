// Content without any records. A test overrides the look-ups that it needs.
#pragma once

#include "engine/contracts/content.h"

namespace engine {

struct EmptyContent : IGameMetadataController {
  platform::Ptr<const IEntityMetadata> GetAnyEntityById(const platform::Guid&) const override { return {}; }
  platform::Ptr<const EntityGameComponentController> GetBoosterComponents(const platform::Guid&) const override {
    return {};
  }
  platform::Ptr<const EntityGroup> GetEntityGroupById(const platform::Guid&) const override { return {}; }
  platform::Ptr<const IWorldMetadata> GetWorld(const platform::Guid&) const override { return {}; }
};

}  // namespace engine
