#pragma once

#include <cstdint>

namespace client {

// Where the player wants to go when a run has ended.
enum class WorldClearedResponseType : std::int32_t {
  PlayNormalGame,
  PlayTournamentGame,
  OpenHeroCenter,
  OpenShop,
  OpenEquipment
};

}  // namespace client
