/*
 * Copies the player's amount of every MetaGameResourceType into an answer, walking the enumeration
 * so that no currency has to be named here.
 */
#include "engine/dto/resources_dto.h"

#include "engine/model/player/resources.h"

namespace engine {

GameResourcesDTO GameResourcesDTO::Map(GameResources& gameResources) {
  GameResourcesDTO dto;
  for (const auto& [type, name] : platform::NamedValues<MetaGameResourceType>()) {
    dto.Resources.Set(type, gameResources.GetValueByType(type));
  }
  return dto;
}

}  // namespace engine
