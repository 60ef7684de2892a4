#pragma once

#include <cstdint>

#include "platform/core/guid.h"

namespace client {

class PlayerDataController;

// The chests of that kind that the player has, unopened.
std::int64_t ChestsInStock(const PlayerDataController& playerData, const platform::Guid& chestId);

}  // namespace client
