#pragma once

#include <cstdint>

#include "platform/core/guid.h"

namespace client {

class PlayerDataController;

// How many unopened chests of this kind the player has.
std::int64_t ChestsInStock(const PlayerDataController& playerData, const platform::Guid& chestId);

}  // namespace client
