// Short functions for reading the engine's data on items and runs.
#pragma once

#include "engine/contracts/content.h"
#include "engine/dto/player_dto.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/entity_dto.h"

namespace client {

// The item's component of this type or of a derived one. A relic has the same components whether it is upgraded or not.
template <class T>
platform::Ptr<const T> GetComponents(const engine::IEntityMetadata& entityMetadata, bool isUpgraded) {
  return entityMetadata.GetComponents(isUpgraded).Get<T>(/*includeInheritance=*/true);
}

inline bool IsEqual(const engine::EntityMetadataReferencesDTO& left, const engine::EntityMetadataReferencesDTO& right) {
  return left.EntityId == right.EntityId && left.EntityBoosterId == right.EntityBoosterId &&
         left.IsUpgraded == right.IsUpgraded;
}

inline platform::Ptr<const engine::GameRunOverviewDTO> GetCurrentActiveGame(const engine::GameRunsOverviewDTO& runs) {
  const auto active = runs.GetCurrentlyActiveGameOverview();
  return active ? runs.GetGameOverview(active->Hero, active->Mode) : nullptr;
}

}  // namespace client
