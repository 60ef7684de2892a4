#pragma once

#include <cstdint>

namespace client {

// What the player wants to do after a run.
enum class WorldClearedResponseType : std::int32_t {
  PlayNormalGame,
  PlayTournamentGame,
  OpenHeroCenter,
  OpenShop,
  OpenEquipment
};

}  // namespace client
