// How a pick ended, for analytics.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/model/entity/entity_dto.h"

namespace client {

struct ItemPickEventArgs {
  engine::EntityType Type = engine::EntityType::Symbol;
  std::vector<engine::EntityMetadataReferencesDTO> Options;
  std::optional<engine::EntityMetadataReferencesDTO> PickedItem;
  std::string Result;  // "Picked", "Skip" or "Rerolled"
};

}  // namespace client
