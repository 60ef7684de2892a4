#pragma once

#include <cstdint>

#include "engine/model/enumerations/reward_types.h"
#include "platform/core/ordered_map.h"

namespace engine {

class GameResources;

// The player's currencies, as part of answers in a run and outside.
struct GameResourcesDTO {
  platform::OrderedMap<MetaGameResourceType, std::int64_t> Resources;  // all currencies, including those with 0

  static GameResourcesDTO Map(GameResources& gameResources);
};

}  // namespace engine
