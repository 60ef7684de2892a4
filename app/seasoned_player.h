#pragma once

#include "platform/host/host.h"

namespace app {

// If the home has no player yet, it gets the one that testers can load: level 6, with most relics and 2,500 gems.
platform::Game WithSeasonedPlayer(platform::Game game);

}  // namespace app
