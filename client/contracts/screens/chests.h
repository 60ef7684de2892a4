// Screens that open chests and show their chances.
#pragma once

#include <cstdint>

#include "platform/async/task.h"
#include "platform/core/guid.h"

namespace client {

class ScenesController;

// Opens a chest that the player owns, or buys it first. Then opens as many more as the player wants. Returns false if
// none was opened.
platform::Task<bool> ShowGatchaScene(ScenesController& scenes, platform::Guid chestId, bool onlyIfHasFree,
                                     bool isHeroUnlockedGiftChest = false);

// Shows the chances of all chests at that level of the shop. The player can turn to the other levels. Levels are
// counted from 1 here.
platform::Task<> ShowGachaLevelInfoPopup(ScenesController& scenes, std::int32_t gachaLevelNumber);

}  // namespace client
