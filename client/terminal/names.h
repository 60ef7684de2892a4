// What the terminal calls the things of a run.
#pragma once

#include <string>

#include "engine/config/game_metadata_controller.h"
#include "engine/model/entity/entity_dto.h"

namespace client {

// "Heron", "Heron+" when upgraded, "Heron*" with a booster.
std::string NameOf(const engine::GameMetadataController& content, const engine::EntityMetadataReferencesDTO& entity);

// A class as plain words, without those of its words that say nothing: "GiveManaEverySpinsComponent" is "give mana
// every spins".
std::string WordsOf(const std::type_info& type);

}  // namespace client
