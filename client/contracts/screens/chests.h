// Opening chests, and what they may hold.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "client/contracts/client_reward_data.h"
#include "platform/async/task.h"
#include "platform/core/guid.h"

namespace platform {
class DisposalList;
}

namespace client {

class ScenesController;

// Opens a chest that the player has, or else buys it, and then as many more as they ask for. False if none was opened.
platform::Task<bool> ShowGatchaScene(ScenesController& scenes, platform::Guid chestId, bool onlyIfHasFree,
                                     bool isHeroUnlockedGiftChest = false);

// What else the player is given, the first of which leads the list. That is asked for once the chests are open, since
// opening them may earn a prize. What it adds to the list lasts until all is in view.
using Gifts = std::function<platform::Task<std::vector<ClientRewardData>>(platform::DisposalList& untilSeen)>;
// These, which the player has, at once. The title, a term, tells why; without one, it names the chests.
platform::Task<> OpenChestsTogether(ScenesController& scenes, std::vector<platform::Guid> chests, Gifts gifts = nullptr,
                                    std::string title = "");

// The chances of all chests, to be leafed through from that level of the shop on. Levels count from 1 here.
platform::Task<> ShowGachaLevelInfoPopup(ScenesController& scenes, std::int32_t gachaLevelNumber);

}  // namespace client
