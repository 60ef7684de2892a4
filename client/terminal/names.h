// What the terminal calls the things of a run.
#pragma once

#include <span>
#include <string>

#include "engine/config/game_metadata_controller.h"
#include "engine/model/entity/entity_dto.h"

namespace client {

// "Heron", "Heron+" when upgraded, "Heron*" with a booster.
std::string NameOf(const engine::GameMetadataController& content, const engine::EntityMetadataReferencesDTO& entity);

// "1 coin", "3 coins".
std::string Counted(std::int64_t amount, std::string_view thing);

// "Frog, Reed (2) and Lily".
std::string Listed(std::span<const std::string> words);

}  // namespace client
