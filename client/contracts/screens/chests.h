// Opening chests, and what they may hold.
#pragma once

#include <cstdint>

#include "platform/async/task.h"
#include "platform/core/guid.h"

namespace client {

class ScenesController;

// Opens a chest that the player has, or else buys it, and then as many more as they ask for. False if none was opened.
platform::Task<bool> ShowGatchaScene(ScenesController& scenes, platform::Guid chestId, bool onlyIfHasFree,
                                     bool isHeroUnlockedGiftChest = false);

// The chances of all chests, to be leafed through from that level of the shop on. Levels count from 1 here.
platform::Task<> ShowGachaLevelInfoPopup(ScenesController& scenes, std::int32_t gachaLevelNumber);

}  // namespace client
