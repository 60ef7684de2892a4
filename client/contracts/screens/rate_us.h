#pragma once

#include "platform/async/task.h"

namespace client {

class PlayerDataController;
class ScenesController;

// Asks the player what they think of the game, at one level and only once.
platform::Task<> TryShowRateUs(ScenesController& scenes, const PlayerDataController& playerData);

}  // namespace client
